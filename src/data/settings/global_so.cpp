#include "data/settings/global_so.h"

#include "core/screen_ratio.h"
#include "data/records/rows_event.h"
#include "data/settings/settings_asset.h"
#include "engine/math.h"

namespace {

const engine::ComponentClass<GlobalSo> registered{"GlobalSo"};

}  // namespace

bool GlobalSo::IsOverAspect() const {
  const float aspect = screenRatio();
  const bool known = std::ranges::any_of(fixedPadResolutionList, [&](engine::Vec2 size) {
    return engine::approximately(size.x / size.y, aspect);
  });
  return known || aspect <= overAspect.x / overAspect.y;
}

void GlobalSo::fields(engine::FieldVisitor& f) {
  f("InGameSo", InGameSo);
  f("isPayTax_MAT_4TH", isPayTax_MAT_4TH);
  f("waitTimeSelectFourTarotByCauseID", waitTimeSelectFourTarotByCauseID);
  f("IgnoreChangeObjectDark", IgnoreChangeObjectDark);
  f("CommonSkillCardFontSizeByMadnessFestival", CommonSkillCardFontSizeByMadnessFestival);
  f("Masquerade", Masquerade);
  f("CharacterPic", CharacterPic);
  f("FairyTale", FairyTale);
  f("Wedding", Wedding);
  f("Western", Western);
  f("Pet", Pet);
  f("TutorialGameStartEffectSo", TutorialGameStartEffectSo);
  f("overAspect", overAspect);
  f("fixedPadResolutionList", fixedPadResolutionList);
  f("adsTimeOut", adsTimeOut);
  f("dealyedPingPongByAds", dealyedPingPongByAds);
  f("editionFrom", editionFrom);
  f("editionTo", editionTo);
  f("editionTweenAlphaDuration", editionTweenAlphaDuration);
  f("editionTweenAlphaAnimationCurve", curveText_);
  f("editionGoodsGradeLimit", editionGoodsGradeLimit);
  f("editionSkillGradeLimit", editionSkillGradeLimit);
  f("MINI_GAME_RANKING_RANK_MIN", MINI_GAME_RANKING_RANK_MIN);
  f("MINI_GAME_RANKING_RANK_MAX", MINI_GAME_RANKING_RANK_MAX);
  f("missionPaymentToastAlert", missionPaymentToastAlert);
  f("ownDiceDustCount", ownDiceDustCount);
  f("FX_trsd_ability_get_normal", FX_trsd_ability_get_normal);
  f("FX_trsd_ability_get_rare", FX_trsd_ability_get_rare);
  f("scheduleLeagueTournament", scheduleLeagueTournament);
  f("eventBuff_skill_trsd_count", eventBuff_skill_trsd_count);
  f("GuildRaidSupportGridCellHeight", GuildRaidSupportGridCellHeight);
  f("GuildRaidEquipGridCellHeight", GuildRaidEquipGridCellHeight);
  f("SkillCardToolTipMaxHeight", SkillCardToolTipMaxHeight);
  f("DefaultPetAdditionalCount", DefaultPetAdditionalCount);
  f("CHECK_LEVEL_SKILL_ALL_EQUIP", CHECK_LEVEL_SKILL_ALL_EQUIP);
  f("SkillPresetRestrictions", SkillPresetRestrictions);
}

void GlobalSo::fieldsChanged() {
  if (!curveText_.empty()) editionTweenAlphaAnimationCurve = engine::Curve::parse(curveText_);
}

int32_t EVENT_SKILL_TRANSCEND_STAT_BUFF_INFO::idCount() {
  return util::LoadSo<GlobalSo>().eventBuff_skill_trsd_count;
}
