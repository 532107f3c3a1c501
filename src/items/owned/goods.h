// A piece of equipment, owned or only shown: the server's record with all that the tables say about it.
#pragma once

#include <memory>

#include "data/records/rows_goods.h"
#include "data/records/stars_of_grade.h"
#include "data/records/user_items.h"
#include "data/tables/table.h"
#include "items/owned/storage.h"

struct GoodsDesc;
struct RESEARCH_NOTE;

class Goods : public Storage<Goods> {
 public:
  // None for goods that no table knows.
  template <class T = Goods>
  static std::shared_ptr<T> Create(const USER_ITEM_GOODS& userItemGoods, bool isNew = false,
                                   int32_t tutorialOrder = 0, bool isIgnoreLog = false) {
    if (!isKnown(userItemGoods.iteminfo_ID, isIgnoreLog)) return nullptr;
    auto goods = std::make_shared<T>();
    goods->_userItemGoods = userItemGoods;
    goods->Initialize();
    goods->_isNew = isNew;
    goods->_tutorialOrder = tutorialOrder;
    return goods;
  }
  virtual ~Goods() = default;
  void Initialize();  // reads `_lstRate` for the present level
  std::shared_ptr<Goods> ShallowCopy() const { return std::make_shared<Goods>(*this); }
  bool Equals(const Goods* goods) const { return goods && goods->_seq() == _seq(); }

  // --- its row
  const ITEM_GOODS* _itemGoodsOrigin() const;
  const ITEM_GOODS* _itemGoods() const { return _itemGoodsOrigin(); }
  const ITEM_GOODS* _itemGoodsTrial() const;
  int32_t _id() const { return row().itemInfoID; }
  int32_t _group() const { return row().group; }
  int32_t _type() const { return row().type; }
  int32_t _grade() const { return row().grade; }
  int32_t _star() const { return starsOfGrade(_grade()); }
  int32_t _edition() const { return row().edition; }
  int32_t _equipFlag() const { return row().equipFlag; }  // Define::GOODS_EQUIP_FLAG
  int32_t _smeltType() const { return row().smelt_ItemType; }
  int64_t _smeltPrice() const { return row().smelt_ItemValue; }
  int32_t _probabilityGoods() const { return row().smelt_probIndex; }
  int32_t fixedSmeltGrade() const { return row().fixedSmeltGrade; }
  int32_t fixedSmeltEditionMin() const { return row().fixedSmeltEditionMin; }
  int32_t fixedSmeltEditionMax() const { return row().fixedSmeltEditionMax; }
  int32_t fixedSmeltResultID() const { return row().fixedSmeltResultID; }
  std::string _revolstonePath() const { return row().fixedSmelt_DisplayResource.str(); }
  std::string _waterMarkPath() const { return row().waterMark_DisplayResource.str(); }
  std::string _customFrameName() const { return row().customFrame.str(); }

  // --- its record
  int64_t _seq() const { return _userItemGoods.seq; }
  int64_t _exp() const { return _userItemGoods.exp; }
  int32_t _transcendGrade() const { return _userItemGoods.transcend_grade; }
  int32_t _transcendAbility() const { return _userItemGoods.transcend_ability; }
  int64_t _trialTime() const { return _userItemGoods.trialtime; }  // the matches that are left
  int32_t _trialID() const { return _userItemGoods.trial_IteminfoID; }
  int32_t nameTagID() const { return _userItemGoods.nameTagID; }
  bool _isLock() const { return _userItemGoods.locked; }
  void setLock(bool locked) { _userItemGoods.locked = locked; }  // changes only the client's record

  // --- levels and prices; 0 without a level entry
  int32_t _level() const { return ExpToLevel(_userItemGoods.iteminfo_ID, _exp()); }
  const GOODS_LEVEL_INFO* _levelInfo() const;
  int64_t _enchantExp() const { return levelOrNothing().enchantExp; }  // what it gives as a material
  int64_t _sellPrice() const { return levelOrNothing().sellValue; }
  int32_t _sellPriceType() const { return levelOrNothing().sellItemType; }
  int64_t _enchantPrice() const;
  static int32_t _enchantPriceType();
  static int32_t ExpToLevel(int32_t itemInfoID, int64_t exp);
  static int32_t LogErrorExpToLevel(int32_t itemInfoID, int64_t exp);
  static int32_t MaxLevel(int32_t itemInfoID);
  static int64_t MaxExp(int32_t itemInfoID) { return LevelToExpMin(itemInfoID, MaxLevel(itemInfoID)); }
  static int64_t LevelToExpMin(int32_t itemInfoID, int32_t level);
  static int64_t LevelToExpMax(int32_t itemInfoID, int32_t level);

  // --- texts
  std::string _name() const;
  std::string _nameByEdition() const;  // an edition bears the player's name
  virtual std::string _desc() const;
  virtual std::string _desc_noTranscend() const;
  GoodsDesc description() const;  // what its texts are made of
  std::string _icoPath() const;
  std::string _trialString() const;

  // --- with what an event adds
  int32_t _activeCount() const;
  int32_t _transcendAbilityProb() const;
  bool IsHologram() const { return _userItemGoods.IsHologram(); }
  // Equipment of a recorded match overrides these. All other equipment throws.
  virtual int64_t HologramTime() const;
  virtual void setHologramTime(int64_t time);

  bool IsEquipped() const { return GetEquipSlotIndex() != -1; }
  int32_t GetEquipSlotIndex() const;
  bool IsEdition() const { return nameTagID() > 0; }
  bool IsMaxExp() const { return _exp() >= MaxExp(_id()); }
  bool IsMaxGrade() const { return _probabilityGoods() == -1; }
  bool CanSmelt() const { return IsMaxExp() && !IsMaxGrade(); }
  bool IsFixedSmeltKit(const Goods& kit) const { return row().IsFixedSmeltKit(kit.row()); }
  bool IsTranscendMaterial() const;
  bool IsTrialTime() const { return isOnTrial(_userItemGoods); }
  // Whether the record's `trialtime` counts matches. Goods that are no trial have another number there.
  static bool isOnTrial(const USER_ITEM_GOODS& record) {
    return record.trialtime >= 0 && record.trialtime < 10000;
  }
  bool IsTrialFinished() const { return _trialTime() == 0; }
  bool IsTermLimitTime() const;   // whether the item's term is running
  bool IsTermLimitGoods() const;  // whether items of this kind have a term
  bool CanImprint() const;
  bool IsImprint() const { return _userItemGoods.imprintID > 0; }
  int32_t ImprintLevel() const;
  std::string ImprintControlLog() const;

  static const data::TableList<GOODS_INVENTORY_INFO>& storageSteps();
  static int32_t storageSize();

  USER_ITEM_GOODS _userItemGoods;
  bool _isNew = false;
  std::vector<int32_t> _lstRate;
  int32_t _tutorialOrder = 0;
  std::vector<const RESEARCH_NOTE*> _listResearchNote;
  int32_t ImprintLevelControl = 0;  // what the match adds to the imprint's level

 private:
  static bool isKnown(int32_t itemInfoID, bool isIgnoreLog);
  const ITEM_GOODS& row() const;  // an empty one when it is gone
  GOODS_LEVEL_INFO levelOrNothing() const;
};
