#include "match/popups/block_info_popup.h"

#include <cmath>

#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/board/match_stage.h"
#include "match/board_markers.h"
#include "rules/play_rules.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/listener.h"
#include "widgets/make.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

using engine::Object;
using Block = BoardBlock;

namespace {

const TemplateClass<popup_block_info> registered{"popup_block_info", "INGAME_POPUP_BLOCK_INFO"};

constexpr std::string_view tollIcon = "ingame_img_block_tolls";

struct BuffIcon {
  std::string_view sprite;
  std::vector<int32_t> buffTypes;
};
const BuffIcon buffIcons[] = {
    {"ingame_img_block_battingx2", {1, 528}},
    {"ingame_img_block_battingx4", {2, 529}},
    {"ingame_img_block_gold_cow", {3}},
    {"ingame_img_block_no_obtain", {5}},
    {"ingame_img_block_no_upgrade", {6}},
    {"ingame_img_block_color_monopoly", {7, 535}},
    {tollIcon, {9, 531, 540, 554, 584, 614, 616, 618, 619, 621}},
    {"ingame_img_block_buff_my_block", {10}},
    {"ingame_img_block_buff_destroy_block", {11}},
    {"ingame_img_block_buff_block_change", {12, 13}},
    {"ingame_img_block_debuff_decrease_toll", {519}},
};
// However many of these there are, one icon stands for all.
constexpr int32_t tollBuffs[] = {4,   16,  17,  18,  19,  20,  24,  25,  26,  27,  502, 504,
                                 507, 510, 511, 512, 517, 518, 521, 522, 525, 530, 532, 533,
                                 534, 544, 548, 552, 558, 574, 578, 592, 600, 605, 620, 5015};

std::string_view iconOf(int32_t buffType) {
  for (const BuffIcon& icon : buffIcons)
    if (std::ranges::find(icon.buffTypes, buffType) != icon.buffTypes.end()) return icon.sprite;
  return {};
}

// From the middle outwards. The count is that of all buffs, those without an icon too.
float iconPlace(int index, bool isOdd) {
  constexpr float step = 57;
  const int pair = (index + 1) / 2;
  if (isOdd) return (index % 2 == 1 ? -step : step) * static_cast<float>(pair);
  return index % 2 == 0 ? -step * (static_cast<float>(pair) + 0.5f)
                        : step * (static_cast<float>(pair) - 0.5f);
}

const char* explanationOf(Block::Type type) {
  switch (type) {
    case Block::BT_START:
      return "s1486";
    case Block::BT_PRISON:
      return "s1488";
    case Block::BT_TAX:
      return "s1489";
    case Block::BT_REWARD:
      return "s1490";
    case Block::BT_GOOD_CROSS:
      return "s1491";
    case Block::BT_BAD_CROSS:
      return "s1492";
    case Block::BT_GET_ACQUIRING:
      return "s1493";
    case Block::BT_GET_BLOCK:
      return "s1494";
    case Block::BT_GO_TAX:
      return "s1495";
    case Block::BT_DONATE_BLOCK:
      return "s1496";
    case Block::BT_TORNADO:
      return "s1497";
    default:
      return nullptr;
  }
}

void say(const Object& board, std::string_view path, const std::string& text) {
  if (const auto place = board.findDeep(path))
    if (const auto label = place->inChildren<widget::Label>(true)) label->setText(text);
}

void show(const Object& parent, std::string_view path, bool on) {
  if (const auto part = parent.find(path)) part->setActive(on);
}

std::string money(int64_t amount) { return StringManager::GetStringFromMoney(amount, true); }

}  // namespace

void popup_block_info::Init(const MatchStage& stage) {
  _stage = const_cast<MatchStage&>(stage);
  widget::addWidgetCollider(*_window);  // nothing behind it is touched
  widget::Listener::of(*_window).click.set([this](Object&) { Ok(); }, this);
  object().setActive(false);
}

void popup_block_info::Show(const Block& block) {
  object().setActive(true);
  for (const auto* board : {&_cityBlockBoard, &_resortBlockBoard, &_specialBlockBoard})
    (*board)->setActive(false);
  if (block.BlockType() == Block::BT_DEAL)
    fillTolls(block, *_cityBlockBoard);
  else if (block.BlockType() == Block::BT_RESORT)
    fillTolls(block, *_resortBlockBoard);
  else
    fillSpecial(block);
  util::WaitAnimation(object(), "common_popup_in");
  BackButtonController::Remove(_backButtonEvent);
  _backButtonEvent = BackButtonController::AddComponentEvent(*this, &popup_block_info::Ok);
}

void popup_block_info::Hide() {
  BackButtonController::Remove(std::exchange(_backButtonEvent, {}));
  if (object().active()) object().setActive(false);
}

void popup_block_info::Ok() { Out(); }

engine::Pending popup_block_info::Out() {
  BackButtonController::Remove(std::exchange(_backButtonEvent, {}));
  const auto leave = [](engine::Ref<popup_block_info> card) -> engine::Routine {
    co_await util::WaitAnimation(card->object(), "common_popup_out");
    if (card) card->Hide();
  };
  return start(leave(*this));
}

// --- cities and resorts ------------------------------------------------------------------------------------

void popup_block_info::fillTolls(const Block& block, Object& board) {
  board.setActive(true);
  const StringManager& texts = StringManager::Instance();
  if (const auto region = _stage->GetRegion(block.Id()))
    if (const auto link = region->get<BaseBlockLink>())
      say(board, "text_name", texts.GetString(link->blockName));
  const int64_t toll = _stage->main().GetBlockCurrentToll(&block);
  if (const auto now = board.find("text_money"))
    now->get<widget::Label>()->setText(toll > 0 ? money(toll) : "-");
  const double factor = std::nearbyint(block.GetMultiplyValue() * 10) / 10;  // 1.25 is told as 1.2
  say(board, "text_tolls_increase", texts.Format("block_tolls_increase", {factor}));
  const bool keepsGrade =
      block.BlockType() == Block::BT_RESORT && _stage->main().MapLogicInfo().useKeepGradeResort >= 1;
  say(board, "text_explanation", texts.GetString(keepsGrade ? "INGAME_POPUP_BLOCK_INFO_VACATION2" : "s1823"));
  for (int32_t grade = 1; const auto row = board.find(std::to_string(grade) + "x"); ++grade) {
    row->setActive(grade <= block.MaxGrade());
    if (row->active()) fillGrade(block, *row, grade);
  }
  if (const auto icons = board.find("icon")) fillBuffs(block, *icons);
}

void popup_block_info::fillGrade(const Block& block, Object& row, int32_t grade) {
  const int32_t built = block.IsGhost ? 0 : block.Grade();
  const char* const shown = grade == built ? "select" : grade < built ? "normal" : "none";
  for (const char* look : {"none", "normal", "select"}) show(row, look, look == std::string_view(shown));
  show(row, "select_box_color", grade == built);
  if (const auto look = row.find(shown))
    say(*look, "text_money", money(_stage->main().GetBlockToll(block, grade)));
}

void popup_block_info::fillBuffs(const Block& block, Object& icons) {
  const auto& buffs = block.GetBuffControl()._attachedBuffInfoList;
  constexpr size_t most = 5;
  std::vector<std::string_view> sprites;
  bool isTollRaised = false;
  for (const BUFF_INFO& buff : buffs) {
    if (const std::string_view icon = iconOf(buff.buffType); !icon.empty()) sprites.push_back(icon);
    isTollRaised |= std::ranges::find(tollBuffs, buff.buffType) != std::end(tollBuffs);
  }
  if (isTollRaised) sprites.push_back(tollIcon);
  sprites.resize(std::min(sprites.size(), most));
  for (int i = 0; i < static_cast<int>(icons.childCount()); ++i) {
    Object& icon = icons.child(i);
    const bool isUsed = i < static_cast<int>(sprites.size());
    icon.setActive(isUsed);
    if (!isUsed) continue;
    icon.get<widget::Sprite>()->setName(sprites[i]);
    icon.setPosition({iconPlace(i, buffs.size() % 2 == 1), 0, 0});
  }
}

// --- all others --------------------------------------------------------------------------------------------

void popup_block_info::fillSpecial(const Block& block) {
  Object& board = *_specialBlockBoard;
  board.setActive(true);
  const StringManager& texts = StringManager::Instance();
  const auto region = _stage->GetRegion(block.Id());
  if (const auto link = region ? region->get<BaseBlockLink>() : nullptr) {
    say(board, "text_name", texts.GetString(link->blockName));
    if (const auto picture = board.findDeep("img_explanation"))
      picture->get<widget::Texture>()->setPath("Sprite/ingame_block_info/" + link->popupSpriteName);
  }
  std::string text;
  if (block.BlockType() == Block::BT_LOTTO) {
    const double prize = static_cast<double>(GameGlobal::Instance().RoomInfo.roomGameStart) *
                         _stage->main().MapLogicInfo().lottoReward * 0.01;
    text = texts.Format("s_lucky3", {StringManager::GetStringFromMoney(util::GetMoneyFromDoubleType(prize))});
  } else if (const char* key = explanationOf(block.BlockType())) {
    text = texts.GetString(key);
  } else {
    engine::notBuilt("popup_block_info: the themes' blocks");  // the game blocks' keys are in GameMapSo
  }
  say(board, "text_explanation", text);
}
