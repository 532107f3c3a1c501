/*
 * Shows what lies on a player as two texts sharing one place, one for the buff and one for the
 * ability, and as an alert beside the piece for the buff. A buff change restarts
 * RefreshPlayerBuffUI, which plays the breaking of a replaced alert before showBuff fills in the
 * new one. Ability changes only rewrite their own text and icon. In between, lateUpdate keeps the
 * alert at its piece and lets the two texts take turns.
 */
#include "match/hud/buff_line.h"

#include <cmath>

#include "app/game_global.h"
#include "core/mlog.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "items/cards/card_features.h"
#include "match/board/match_stage.h"
#include "match/board/shared_places.h"
#include "match/board/sign_room.h"
#include "match/board/stage_parts.h"
#include "match/camera_control.h"
#include "match/pieces/ingame_character.h"
#include "rules/board/rounding.h"
#include "text/format.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/measure.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

const engine::ComponentClass<BuffLine> registered{"BuffLine"};

constexpr float belowPiece = 0.1f;  // the screen is 2 high
constexpr float overHead = 150;     // in units of the templates

// Parts of a percent don't count.
std::string shareOfStartMoney(double percent) {
  // With a start of 1000000 and 12.7 percent, 12 percent counts and the result is 120000.
  const double start = global().RoomInfo.roomGameStart;
  return StringManager::GetStringFromMoney(util::wholeMoney(std::trunc(start * std::trunc(percent) / 100)));
}

}  // namespace

// A buff refused here gets neither text nor alert, though its type is still remembered for the
// next change.
bool BuffLine::isTold(const BUFF_INFO& buff) {
  return buff.buffType != BUFF_TYPE::BFT_NONE && buff.buffType != BUFF_TYPE::BFT_GET_DROP_ITEM_ON_MOVE_ROUTE;
}

// The texts take their values by position, so each group of cases fixes which values are passed
// and in what order. A type without a case gets its whole value alone.
std::string BuffLine::describe(const BUFF_INFO& buff, const std::string& triggerName) {
  // The text may have no place for a value.
  const std::string desc = strings().GetString(buff.buffDesc.str());
  const auto fill = [&](text::Values values) { return text::fill(desc, values).value_or(desc); };
  const int64_t value = util::wholeMoney(buff.value), more = util::wholeMoney(buff.additionalData);
  switch (buff.buffType) {
    case BUFF_TYPE::BFT_GET_MONEY_BY_DICE:
    case BUFF_TYPE::BFT_GET_PLAYER_MONEY_BY_DICE:
    case BUFF_TYPE::BFT_LOSE_MONEY_BY_DICE:
    case BUFF_TYPE::BFT_SPEEDING:
    case BUFF_TYPE::BFT_BAN_PASS_BY:
      return fill({shareOfStartMoney(buff.value), triggerName});
    case BUFF_TYPE::BFT_TOUR:
      return fill({global().RoomInfo.roomGameStart, buff.value});
    case BUFF_TYPE::BFT_LUCKY_SEVEN:
    case BUFF_TYPE::BFT_SUPER_COUNTER_2:
    case BUFF_TYPE::BFT_HOSTAGE_UNTIL_GET_SKILL:
    case BUFF_TYPE::BFT_WANTED_UNTIL_PASS_START:
    case BUFF_TYPE::BFT_MYSTERY_COMMISSION:
    case BUFF_TYPE::BFT_SUPER_COUNTER:
    case BUFF_TYPE::BFT_MOVE_RANDOM_ON_LESS_DICE:
    case BUFF_TYPE::BFT_MULTIPLE_DICE_NUM:
    case BUFF_TYPE::BFT_MOVE_TO_BLOCK_PASS_START:
      return fill({value, triggerName});
    case BUFF_TYPE::BFT_MOVE_RANDOM_ON_CLEAR:
    case BUFF_TYPE::BFT_NO_ENTRY:
    case BUFF_TYPE::BFT_BAN_PASS_BY_2:
    case BUFF_TYPE::BFT_SECRET_DOOR:
    case BUFF_TYPE::BFT_UNKNOWN_ADDRESSEE:
    case BUFF_TYPE::BFT_GREEDY_PERSON:
    case BUFF_TYPE::BFT_APPLY_TOLL_INCREASE_N_SUMMON_ENEMY:
      return fill({triggerName});
    case BUFF_TYPE::BFT_APPLY_TOLL_INCREASE_BY_TURN:
      // The reverse of the case below: with value 50 and additional data 3, this text gets 3, 50
      // and the next one 50, 3.
      return fill({more, value});
    case BUFF_TYPE::BFT_SMASHING:
      return fill({value, more});
    case BUFF_TYPE::BFT_RUN_AND_HEAT2:
      // The third value is a whole division, the fourth uses the value before rounding: 35 gives 3
      // and 700.
      return fill({more, value, value / 10, buff.value * 20});
    case BUFF_TYPE::BFT_GIRL_CRUSH:
    case BUFF_TYPE::BFT_SOLITUDE:
    case BUFF_TYPE::BFT_CURSE_REDUCE_GOODS_RATE:
    case BUFF_TYPE::BFT_ST_ALTERNATIVE_RED:
    case BUFF_TYPE::BFT_ST_ALTERNATIVE_BLUE:
    case BUFF_TYPE::BFT_ST_ALTERNATIVE_RED_FORCE:
    case BUFF_TYPE::BFT_ST_ALTERNATIVE_BLUE_FORCE:
    case BUFF_TYPE::BFT_FLAMBOYANT_TALENT:
    case BUFF_TYPE::BFT_FLAMBOYANT_TALENT_FORCE:
    case BUFF_TYPE::BFT_PENALTY:
    case BUFF_TYPE::BFT_WOODEN_DUMMY:
      return fill({buff.value, buff.additionalData, buff.additionalData2});
    case BUFF_TYPE::BFT_TOLL_INCREASE_AND_GOODS_DECREASE:
    case BUFF_TYPE::BFT_TOLL_INCREASE_AND_GOODS_DECREASE_BY_CHAR_SKILL:
      return fill({buff.additionalData, buff.value});
    case BUFF_TYPE::BFT_APPLY_TOLL_DECREASE:
      // From 100 percent on there is no toll left to state, so a text without a number takes over.
      return value < 100 ? fill({value}) : strings().GetString("buff_no_toll");
    default:
      return fill({value});
  }
}

void BuffLine::Init(MatchStage& stage, const Player& player) {
  stage_ = stage;
  player_ = &player;
  player.buffChanged.listen(*this, [this](const Player&, int32_t) { return refresh(); });
  player.abilityBuffChanged.listen(*this, [this](const Player&, int32_t) { RefreshPlayerAbilityBuffUI(); });
  player.transcendBuffChanged.listen(*this, &BuffLine::RefreshPlayerAbilityBuffUI);
  // The listeners report changes only, so what the player already has is shown once here.
  RefreshPlayerAbilityBuffUI();
  refresh();
}

// The alerts were created under the stage's mount and not under this object, so they have to be
// destroyed one by one.
void BuffLine::destroyed() {
  for (const auto& [name, alert] : alerts_)
    if (alert) alert->destroy();
}

// --- the buff

engine::Pending BuffLine::refresh() {
  // The restart can cut breakAlert short before it hides its alert, so that is done here first.
  if (destroyAlert_) destroyAlert_->setActive(false);
  return restart(RefreshPlayerBuffUI(), "RefreshPlayerBuffUI");
}

std::string BuffLine::turnsOf(const BUFF_INFO& buff) {
  // A count of 3 is told as turns; 0 is told as a count of 1, and a negative one as endless.
  if (buff.remainTurnCount > 0) return strings().Format("p_skillbuffturn", {buff.remainTurnCount});
  return strings().Format("p_skillbuffcount", {buff.remainTurnCount < 0 ? "∞" : "1"});
}

Routine BuffLine::RefreshPlayerBuffUI() {
  const BUFF_INFO buff = player_->GetBuffInfo();
  // Remembered before the first wait, so a run that is restarted midway still leaves the right
  // type to compare with.
  const int32_t last = std::exchange(curCharBuffType_, buff.buffType);
  MLog::Log(text::format("[RefreshPlayerBuffUI] {0} {1} {2} {3} {4}", buff.causeType, last, buff.buffType,
                         buff.remainTurnCount, buff.triggerPlayerId));
  // Only a change from one buff to a different one is played as a break. A first buff, the same
  // one again or the end of one goes straight to showBuff.
  const bool replacesOther =
      last != BUFF_TYPE::BFT_NONE && buff.buffType != BUFF_TYPE::BFT_NONE && last != buff.buffType;
  if (const BUFF_INFO* old = replacesOther ? tables().GetBuffInfo(last) : nullptr)
    co_await breakAlert(old->buffEffectType == BUFF_EFFECT_TYPE::BET_BUFF);
  showBuff(buff);
}

Routine BuffLine::breakAlert(bool isBuff) {
  // Hidden but still kept as the current alert. If the new buff uses the same template, showBuff
  // finds it inactive and plays its entrance again.
  if (curAlert_) curAlert_->setActive(false);
  destroyAlert_ = alert(alertOf(isBuff) + "_DESTROY");
  if (!destroyAlert_) co_return;
  destroyAlert_->setActive(true);
  placeAlert(destroyAlert_);
  co_await util::WaitAnimation(destroyAlert_, "ingame_alert_skill_destroy");
  if (destroyAlert_) destroyAlert_->setActive(false);
}

void BuffLine::showBuff(const BUFF_INFO& buff) {
  const bool isBuff = buff.buffEffectType == BUFF_EFFECT_TYPE::BET_BUFF,
             isDebuff = buff.buffEffectType == BUFF_EFFECT_TYPE::BET_DEBUFF;
  const bool isShown = isTold(buff);
  // Has to be set before showLines, which reads it.
  tellsBuff_ = isShown;
  showLines();
  // A told buff that is neither of the two effect types gets its text but no alert.
  const Ref<Object> next = isShown && (isBuff || isDebuff) ? alert(alertOf(isBuff)) : nullptr;
  if (curAlert_ && curAlert_ != next) curAlert_->setActive(false);
  // Read before the alert is switched on below. A mere change of the turn count finds it active
  // and plays no second entrance.
  const bool comes = next && !next->active();
  curAlert_ = next;
  if (!isShown) return;

  const Player* trigger = stage_->main().GetPlayer(buff.triggerPlayerId);
  buffIcon_->setActive(isBuff);
  debuffIcon_->setActive(isDebuff);
  buffText_->SetText(describe(buff, trigger ? trigger->NickName() : std::string()));
  if (!next) return;
  next->setActive(true);
  writePart(next, "skill_name", strings().GetString(buff.buffName.str()));
  writePart(next, "skill_turn", turnsOf(buff));
  placeAlert(next);
  if (comes) util::WaitAnimation(next, "ingame_alert_in");
}

// Creates each template once and keeps it by name. Where the mount or the template is lacking, the
// entry stays null and the next call tries again.
Ref<Object> BuffLine::alert(std::string_view name) {
  Ref<Object>& known = alerts_.try_emplace(std::string(name)).first->second;
  const auto mount = stage_->_uiRoot ? stage_->_uiRoot->find("Anchor/Panel/alert_mount") : nullptr;
  if (!known && mount) {
    known = engine::assets::instantiate("Prefab/" + std::string(name), mount.get());
    if (known) known->setActive(false);
  }
  return known;
}

// Works in three steps: the alert goes to the feet of the piece, its body is moved to where the
// room has space, and the tail is stretched from the frame towards the head.
void BuffLine::placeAlert(const Ref<Object>& alert) const {
  const auto piece = stage_->GetIngameCharacter(player_->PlayerID());
  if (!piece || !alert) return;
  engine::Vec3 feet = piece->object().worldPosition();
  feet.x = placeOfFigure(*piece).x;  // beside others on the same block
  const engine::Vec3 spot = widget::seenFrom(feet, piece->object(), *alert);
  alert->setWorldPosition({spot.x, spot.y - belowPiece, 0});
  const auto body = alert->find("main"), frame = alert->find("main/bg");
  const auto room = alert->inParents<SignRoom>();
  if (!frame || !room) return;
  const auto picture = frame->get<widget::Widget>();
  const float scale = scaleOnBoard(piece->object(), *alert);
  // Further up it would seem to belong to the block behind.
  const engine::Vec3 usual{0, overHead * scale, 0}, reach{120, 30, 80};
  // The wish is a box centred over the feet, given by its half sizes. At a scale of 0.8 its centre
  // lies 120 units up, and what settle returns is added to that same offset.
  const SignBox wanted{room->toRoom(alert->worldPosition()) + usual,
                       {picture->width() / 2.0f, picture->height() / 2.0f}};
  body->setPosition(usual + room->settle(*alert, SignRank::status, wanted, reach));
  const auto tail = alert->find("tail");
  if (!tail) return;
  constexpr float face = 0.62f, besideFace = 30;
  constexpr engine::Vec3 hidden{16, 6, 0};  // of the tail's wide end, behind the frame
  // The difference of two room points gives the head relative to the alert, which is how the
  // body's position is measured too.
  const engine::Vec3 head =
      room->toRoom(widget::seenFrom(feet + engine::Vec3{0, face, 0}, piece->object(), *alert)) -
      room->toRoom(alert->worldPosition());
  // A frame of 200 by 60 has half sizes 100 and 30, which leaves 84 and 24 for the tail's wide
  // end. The tip stops short of the head, on the line to the body.
  const engine::Vec3 place = body->position(), free = wanted.half - hidden,
                     tip = head + (place - head).direction() * (besideFace * scale);
  const bool isAbove = place.y > tip.y && std::abs(place.x - head.x) < free.x;  // where nobody mistakes it
  tail->setActive(!isAbove);
  tail->setPosition(tip);
  // The wide end goes to the point of that inner box nearest the tip. With the body at x 100 and
  // 84 free, a tip at x 10 is held at 16.
  stretchTail(*tail, {std::clamp(tip.x, place.x - free.x, place.x + free.x),
                      std::clamp(tip.y, place.y - free.y, place.y + free.y), 0});
}

void BuffLine::lateUpdate() {
  // Repeated each frame, since the piece, the view and the neighbouring signs can move while the
  // alert is up.
  if (curAlert_ && curAlert_->active()) placeAlert(curAlert_);
  showLines();
}

// The buff and the ability have one place, and take turns while both have something to tell.
void BuffLine::showLines() {
  constexpr double turn = 5;
  // Taken from the world's clock without a timer of its own: at 12 seconds the remainder is 2 and
  // the buff is told, at 17 it is 7 and the ability is.
  const bool isAbilitysTurn = std::fmod(engine::World::current().time.now, 2 * turn) >= turn;
  buff_->setActive(tellsBuff_ && !(tellsAbility_ && isAbilitysTurn));
  // Follows the line above, because it asks whether the buff has just been given the place.
  ability_->setActive(tellsAbility_ && !buff_->active());
}

// --- the ability

std::optional<std::string> BuffLine::enchantmentOf(const Player& player) {
  // A type of -1 means no ability; an enchantment the tables don't know counts as none as well.
  const auto* row =
      player.AbilityBuffType == -1 ? nullptr : tables().GetSkillEnchantAbility(player.AbilityBuffEnchantID);
  return row ? std::optional(describeEnchantment(*row)) : std::nullopt;
}

bool BuffLine::isBuff(const SKILLCARD_TRANSCEND_BUFF_INFO& transcendence) {
  return transcendence.buffType == 0;
}

void BuffLine::RefreshPlayerAbilityBuffUI() {
  const std::optional<std::string> enchantment = enchantmentOf(*player_);
  const auto* transcend = player_->transcendBuff ? player_->transcendBuff->row : nullptr;
  // Either one is enough to claim the place, but a transcendence wins over the enchantment in the
  // text below.
  tellsAbility_ = transcend || enchantment;
  showLines();
  abilityText_->SetText(transcend ? strings().GetString(transcend->buffDesc.str())
                                  : enchantment.value_or(""));
  // Without a transcendence the icon is that of a buff, whatever the enchantment does.
  abilityIcon_->setName(iconOf(!transcend || isBuff(*transcend)));
}
