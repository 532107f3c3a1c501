// Rule guides and which screens have one.
#pragma once

#include "core/named_constants.h"
#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/table.h"

struct EContent {
  NAMED_CONSTANTS(None, GoodsEquip, GoodsEnchantSmelt, GoodsTranscend, GoodsSell, CharacterEquip,
                  CharacterEnchant, CharacterTitle, CharacterSell, DiceEquip, DiceEnchant, DiceHole, DiceSell,
                  SkillEquip, SkillMix, SkillEnchant, SkillTranscend, SkillEdition, ResearchCharacter,
                  ResearchDice, ResearchGoods, ResearchSkillCard, ResearchGuild, CompleteNormal,
                  CompleteContinue, CollectGoods, CollectSkillCard, GachaCharacter, GachaSkill, GachaGoods,
                  Shop, GuildAgit, GuildCreate, MiniGameMain, MiniGameTabtab, MinigamePenaltykick,
                  MinigameExpedition, CharacterTranscend, GoodsImprint, skillImprint, CompleteTransform,
                  MasteryGoods, MasteryGoodsDecomposition, PetHouse, PetTraining, MapTuning, Trial, PetLang)
};
// The EContent of this name or number; None for an unknown one.
int32_t guideContent(std::string_view name);
std::string guideContentName(int32_t content);  // the digits of an unknown one

struct GUIDE_TYPE_INFO {
  static constexpr data::Table table{68, "Client/Guide_Type"};
  int32_t Id = 0;
  data::Text<64> NameStringKey;
  void fields(auto&& f) { FIELDS(Id, NameStringKey); }
};

struct GUIDE_SUBTYPE_INFO {
  static constexpr data::Table table{68, "Client/Guide_SubType"};
  int32_t Id = 0;
  data::Text<64> NameStringKey;
  void fields(auto&& f) { FIELDS(Id, NameStringKey); }
};

// LayoutType tells which of the three layouts its page has.
struct GUIDE_LEFTBUTTON_INFO {
  static constexpr data::Table table{12, "Client/Guide_LeftButton"};
  int32_t GuideId = 0;
  int32_t GuideSubId = 0;
  int32_t LayoutType = 0;
  void fields(auto&& f) { FIELDS(GuideId, GuideSubId, LayoutType); }
};

struct GUIDE_RLAYOUT_ONE_INFO {
  static constexpr data::Table table{260, "Client/Guide_RLayout_One"};
  int32_t GuideSubId = 0;
  data::Text<128> TextruePath;
  data::Text<128> DescStrKey;
  void fields(auto&& f) { FIELDS(GuideSubId, TextruePath, DescStrKey); }
};

struct GUIDE_RLAYOUT_TWO_INFO {
  static constexpr data::Table table{132, "Client/Guide_RLayout_Two"};
  int32_t GuideSubId = 0;
  data::Text<128> DescStrKey;
  void fields(auto&& f) { FIELDS(GuideSubId, DescStrKey); }
};

struct GUIDE_RLAYOUT_THREE_INFO {
  static constexpr data::Table table{388, "Client/Guide_RLayout_Three"};
  int32_t GuideSubId = 0;
  data::Text<128> TitleStrKey;
  data::Text<128> TextruePath;
  data::Text<128> DescStrKey;
  void fields(auto&& f) { FIELDS(GuideSubId, TitleStrKey, TextruePath, DescStrKey); }
};

struct GUIDE_CTRL_INFO {
  static constexpr data::Table table{68, "Client/guideCtrl"};
  data::Converted<data::Text<64>, guideContent> eContent;  // EContent
  int32_t Offon = 0;
  void fields(auto&& f) { FIELDS(eContent, Offon); }
};
