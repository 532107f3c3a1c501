// What the objects of a board's template say about their blocks.
#pragma once

#include "engine/component.h"
#include "engine/object.h"

// On every block: its type, its neighbours and its name.
struct BaseBlockLink : engine::Component {
  std::string blockName;  // key of the text
  int32_t blockType = 2;  // ingame_main::Block::Type
  engine::Ref<engine::Object> prevBlock, nextBlock;
  engine::Ref<engine::Object> byBlock;  // the first block of a branch that begins here, or none
  std::string popupSpriteName;          // in "Sprite/ingame_block_info/"

  engine::Ref<engine::Object> Next() const { return nextBlock; }
  engine::Ref<engine::Object> Prev() const { return prevBlock; }
  engine::Ref<engine::Object> By() const { return byBlock; }
  // A block keeps the first id that it is given. Returns the one it has.
  int32_t SetBlockID(int32_t id);
  int32_t GetBlockID() const { return blockID_; }

  void fields(engine::FieldVisitor& f) override;

 private:
  int32_t blockID_ = -1;
};

struct block_link : BaseBlockLink {};

// On a block of the fairy's own way, which no card is aimed at.
struct FairyBlockLink : BaseBlockLink {
  bool IsStart = false;
  engine::Ref<engine::Object> AbilityGO;
  void fields(engine::FieldVisitor& f) override {
    BaseBlockLink::fields(f);
    f("IsStart", IsStart);
    f("AbilityGO", AbilityGO);
  }
};

engine::Ref<BaseBlockLink> linkOf(const engine::Object& touched);   // by the object of a block's collider
std::string blockNameAt(const engine::Ref<engine::Object>& place);  // empty where there is no block

// On a city.
struct block_deal : engine::Component {
  int32_t _tollID = 0;
  int32_t _group = 0;
  void fields(engine::FieldVisitor& f) override {
    f("_tollID", _tollID);
    f("_group", _group);
  }
};

// On a resort.
struct block_resort : engine::Component {
  int32_t _tollID = 0;
  int32_t _group = 0;
  void fields(engine::FieldVisitor& f) override {
    f("_tollID", _tollID);
    f("_group", _group);
  }
};

// On a block that belongs to a camp.
struct block_camp : engine::Component {
  int32_t _campId = -1;
  void fields(engine::FieldVisitor& f) override { f("_campId", _campId); }
};

// On a mat, and on a tower that lays mats out.
struct block_mat : engine::Component {
  bool IsMainBlock = false;                                  // the ability that leads to a mat can choose it
  int32_t matTowerId = -1;                                   // a Define::CLOCKWORK_ABILITY_TYPE, on a tower
  std::vector<engine::Ref<engine::Object>> activeTowerMats;  // those that the tower lays out
  // Templates may say these, too. Nothing goes by them.
  int32_t eLinkToward = 0;  // BoardBlock::ELinkToward
  engine::Ref<engine::Object> LinkTop, LinkBottom, LinkRight, LinkLeft;
  bool IsCommonActiveTowerMat = false;
  void fields(engine::FieldVisitor& f) override {
    f("eLinkToward", eLinkToward);
    f("matTowerId", matTowerId);
    f("activeTowerMats", activeTowerMats);
    f("IsMainBlock", IsMainBlock);
    f("IsCommonActiveTowerMat", IsCommonActiveTowerMat);
    f("LinkTop", LinkTop);
    f("LinkBottom", LinkBottom);
    f("LinkRight", LinkRight);
    f("LinkLeft", LinkLeft);
  }
};

// On a block on which one of the four guardians stands.
struct block_guardian : engine::Component {
  struct GUARDIAN_TYPE {
    enum Type : int32_t { NONE, RED, WHITE, BLACK, BLUE, MAX };
  };
  int32_t eGuardianType = GUARDIAN_TYPE::NONE;
  void fields(engine::FieldVisitor& f) override { f("eGuardianType", eGuardianType); }
};
