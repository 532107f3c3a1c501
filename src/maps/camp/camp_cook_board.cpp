/*
 * Draws one side's pot from CampModel and keeps the picture in step with it. Init builds the
 * balloon, paints the present state and listens to three moments, whose handlers ignore the other
 * side. They read the new state from the model and not from the moment, so the model must be
 * changed before the moment is raised. Heat and verdicts hand back a Pending, which lets the
 * raiser wait until the motion has ended.
 */
#include "maps/camp/camp_cook_board.h"

#include "core/sound_manager.h"
#include "data/records/rows_theme_map.h"
#include "engine/sprite_renderer.h"
#include "items/icons/item_parts.h"
#include "maps/shared/map_digits.h"
#include "match/board/match_stage.h"
#include "match/board/scenery_parts.h"
#include "match/board/stage_parts.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/make.h"

using engine::Pending;
using engine::Routine;

namespace {

const engine::ComponentClass<CampTeamInfo> registered{"CampTeamInfo"};

constexpr float arrowTime = 0.5f;
constexpr size_t mostThresholds = 3;
constexpr engine::Color bandColors[] = {
    {1, 1, 1, 1}, {0.996f, 0.847f, 0.255f, 1}, {0.333f, 0.882f, 0.259f, 1}, {1, 0, 0, 1}};

void setX(engine::Object& object, float x) {
  object.setPosition({x, object.position().y, object.position().z});
}

}  // namespace

// Spreads 0 to 100 over -halfWidth to halfWidth around the middle of the gauge: 75 gives 1.5 - 1,
// half way from the middle to the right end. Values beyond the range stop at the ends, so 400
// stands where 100 does.
float CampTeamInfo::Gauge::placeOf(int32_t temperature) const {
  return (static_cast<float>(std::clamp(temperature, 0, 100)) / 50 - 1) * halfWidth;
}

const CampModel& CampTeamInfo::model() const { return CampModel::of(stage_->main()); }

// Empty when the pot's food has no row. A longer list is cut, because there are colours for
// mostThresholds + 1 bands and no more.
std::vector<int32_t> CampTeamInfo::thresholds() const {
  const CAMP_COOK_DATA* dish = model().rowOf(pot().food_id);
  std::vector<int32_t> all = dish ? dish->GetGaugeValue() : std::vector<int32_t>();
  all.resize(std::min(all.size(), mostThresholds));
  return all;
}

void CampTeamInfo::setPicture(std::string_view part, const std::string& picture) const {
  object().findDeep(part)->get<engine::SpriteRenderer>()->setPicture(picture);
}

// The stage and the side are set first, because pot() reaches the model through the one and picks
// the pot by the other. The balloon hangs under another parent, so its parts are looked up from
// balloon_ and not from object().
void CampTeamInfo::Init(MatchStage& stage, CampModel::Side side) {
  stage_ = stage;
  side_ = side;
  const ingame_main& main = stage.main();
  food_ = object().find("food");
  fire_ = object().find("fire");
  balloon_ = widget::addTemplate(*stage._uiRoot->findDeep("alert_mount"), "Prefab/INGAME_CAMP_BALLOON");
  const Place roots[] = {object().find("gauge_info"), balloon_->findDeep("detail_gauge_info")};
  // Every band ends at the gauge's right end.
  for (size_t i = 0; i < gauges_.size(); ++i)
    gauges_[i] = {roots[i], roots[i]->find("gauge_step_1")->position().x};

  const std::string color = CampModel::isRed(main, side) ? "red" : "blue";
  setPicture("gauge_bg", "camp/gauge_frame_" + color);
  setPicture("score_truncount_bg", "camp/count_" + color);
  setPicture("mat", "camp/mat_" + color);
  balloon_->findDeep("balloon_frame")->get<widget::Sprite>()->set("camp/camping_balloon_info_" + color);
  balloon_->setActive(false);
  // Each tap toggles the balloon, but it opens only while something is cooking.
  object().find("Touch")->getOrAdd<MapInfoTouch>().Init(
      [this] { VisibleDetailSlider(pot().is_cooking && !visible_detail_info_); });
  items::onTap(*balloon_->find("main"), *this, [this] { VisibleDetailSlider(false); });

  main.at<PotChanges>(*this, &CampTeamInfo::showChange);
  main.at<PotHeats>(
      *this, [this](PotHeats heats) { return heats.side == side_ ? SetTemperature(arrowTime) : Pending(); });
  main.at<CookingEnds>(*this, [this](CookingEnds ends) -> Pending {
    return ends.side == side_ ? start(SetCookStatus(ends.status)) : Pending();
  });
  SetCook();
  SetTemperature(0);
  // SetFirePower plays the going out for None, which a fire that was never lit must not show.
  if (pot().fire_power != CampModel::None) start(SetFirePower(), "SetFirePower");
}

void CampTeamInfo::update() {
  if (balloon_ && balloon_->active()) util::TransToUIWorldPoint(*balloon_, *object().find("balloon_mount"));
}

void CampTeamInfo::showChange(const PotChanges& change) {
  if (change.side != side_) return;
  const CampModel::COOK_INFO& before = change.before;
  SetCook();
  // The food makes its entrance when cooking begins or the dish changes; a message that only
  // counts down the turns leaves it in place.
  if (pot().is_cooking && (!before.is_cooking || before.food_id != pot().food_id)) {
    playClips(food_, "ingame_camp_food_appear");
    SoundManager::PlayEffect("FX_Camp_Sizzle");
  }
  SetTemperature(arrowTime);
  if (before.fire_power == pot().fire_power) return;
  restart(SetFirePower(), "SetFirePower");
}

void CampTeamInfo::SetCook() {
  for (const char* part : {"gauge_info", "score_trun_count", "food"})
    showPart(object(), part, pot().is_cooking);
  SetFood();
  SetCookTurnCount();
  if (pot().is_cooking) return;
  for (const Gauge& gauge : gauges_) setX(*gauge.root->find("gauge_arrow"), gauge.placeOf(0));
  VisibleDetailSlider(false);
}

void CampTeamInfo::SetFood() const {
  const CAMP_COOK_DATA* dish = model().rowOf(pot().food_id);
  setPicture("dish", dish ? "ingame/" + dish->sprite_name.str() : "");
  writePart(balloon_, "food_name", dish ? text::of(dish->name.str()) : "");
  const std::vector<int32_t> limits = thresholds();
  for (const Gauge& gauge : gauges_)
    for (size_t i = 0; i < mostThresholds; ++i) {
      const std::string number = std::to_string(i + 1);
      const Place band = gauge.root->find("gauge_step_" + number), line = gauge.root->find("Line_" + number);
      band->setActive(i < limits.size());
      line->setActive(i < limits.size());
      if (i >= limits.size()) continue;
      // The band shrinks towards its fixed right end until it covers what lies above the limit:
      // for 40 the place is -0.2 of halfWidth, and (1 + 0.2) / 2 = 0.6 of the gauge remains.
      band->setScale({(1 - gauge.placeOf(limits[i]) / gauge.halfWidth) / 2, 1, 1});
      setX(*line, gauge.placeOf(limits[i]));
      writePart(line, "temperature", std::to_string(limits[i]));
    }
}

void CampTeamInfo::SetCookTurnCount() const {
  const int32_t turns = std::clamp(pot().remain_cook_turn_count, 0, 99);
  showPart(object(), "tens", turns > 9);
  showDigit(*object().findDeep("tens"), turns / 10);
  showDigit(*object().findDeep("ones"), turns % 10);
  // Two digits stand mirrored around the middle, so for 12 the ones go to minus the x of the tens;
  // a single digit stands at 0.
  setX(*object().findDeep("ones"), turns > 9 ? -object().findDeep("tens")->position().x : 0);
  writePart(balloon_, "turns", text::of("betting_cook_turn", turns));
}

// A temperature on a threshold still belongs to the band below it.
Pending CampTeamInfo::SetTemperature(float seconds) {
  const std::vector<int32_t> limits = thresholds();
  // With limits 30, 60 and 80, a temperature of 60 gives index 1 and 61 gives index 2. At 81
  // nothing is found, and the end of the list gives 3, the last colour. Without limits the index
  // is 0.
  const auto band =
      std::ranges::find_if(limits, [this](int32_t limit) { return limit >= pot().temperature; });
  const auto now = balloon_->findDeep("now_number")->get<widget::Label>();
  now->setColor(bandColors[band - limits.begin()]);
  now->setText(text::of("camp_degrees", pot().temperature));
  return start(moveArrows(seconds));
}

// A later move takes the arrows over from where they are.
Routine CampTeamInfo::moveArrows(float seconds) {
  const int32_t goal = pot().temperature;
  // Taken as a fraction of the half width, so that one starting point serves both gauges whatever
  // their sizes.
  const float from = gauges_[0].root->find("gauge_arrow")->position().x / gauges_[0].halfWidth;
  const auto show = [this, self = engine::Ref<CampTeamInfo>(this), goal, from](float part) {
    // An older tween falls silent once the pot has another temperature, so two moves don't fight
    // over the arrows; self covers a component destroyed meanwhile.
    if (!self || goal != pot().temperature) return;
    for (const Gauge& gauge : gauges_)
      setX(*gauge.root->find("gauge_arrow"), std::lerp(from * gauge.halfWidth, gauge.placeOf(goal), part));
  };
  if (seconds > 0) co_await engine::Tween::value(0, 1, seconds, show).ease(engine::Ease::linear);
  show(1);
}

Routine CampTeamInfo::SetFirePower() {
  const int32_t power = pot().fire_power;
  // The going out is played to its end while the burning parts still show; only afterwards are
  // they hidden and the wood changed.
  if (power == CampModel::None) co_await util::WaitAnimation(fire_, "ingame_camp_fire_out");
  showPart(fire_, "eff_fire_weak", power == CampModel::Weak);
  showPart(fire_, "eff_fire_strong", power != CampModel::Weak && power != CampModel::None);
  setPicture("fire_wood", power == CampModel::None ? "camp/fire_wood" : "camp/fire_wood_burn");
  if (power != CampModel::None) playClips(fire_, "ingame_camp_fire_in");
}

Routine CampTeamInfo::SetCookStatus(int32_t status) {
  static constexpr const char* verdicts[] = {"FAIL", "RARE", "GOOD", "PERFECT"};
  static constexpr const char* sounds[] = {"FX_Upgrade_Fail", "FX_Upgrade_Success", "FX_Upgrade_Success",
                                           "FX_Upgrade_Great", "FX_Upgrade_Fail"};
  // The status indexes the tables below, so any other value leaves here. verdicts has no entry for
  // OVERCOOK, which takes the branch without a picture.
  if (status < CampModel::FAIL_COOK || status > CampModel::OVERCOOK) co_return;
  VisibleDetailSlider(false);
  food_->setActive(true);  // the pot may have been cleared already
  SoundManager::PlayEffect(sounds[status]);
  if (status == CampModel::OVERCOOK) {
    fire_->setActive(false);
    co_await util::WaitAnimation(food_, "ingame_camp_food_burn_out");
    fire_->setActive(true);
  } else {
    setPicture("result", std::string("camp/") + verdicts[status]);
    co_await util::WaitAnimation(food_, "ingame_camp_food_result");
  }
  // Read again after the wait, since another dish may have been put on while the verdict was
  // playing.
  food_->setActive(pot().is_cooking);
}

void CampTeamInfo::VisibleDetailSlider(bool flag) {
  if (std::exchange(visible_detail_info_, flag) == flag) return;
  // A closing still under way would otherwise switch off the balloon that has just been opened
  // again.
  stop("leave");
  balloon_->setActive(true);
  // An inactive balloon isn't followed, so it is put in its place before the first frame that
  // shows it.
  update();
  if (flag)
    playClips(balloon_, "ingame_camp_balloon_in");
  else
    start(util::DelayDeactiveByAnimation(balloon_, "ingame_camp_balloon_out"), "leave");
}
