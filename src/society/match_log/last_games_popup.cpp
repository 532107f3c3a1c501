// The player's last matches. Each shows who played whom, and turn by turn what was used: above by who moved
// first, below by the other.
#include "app/game_global.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "items/cards/large_card.h"
#include "items/characters/small_character.h"
#include "items/dice_rows/small_dice.h"
#include "items/goods_rows/small_goods.h"
#include "items/icons/alltype_icon.h"
#include "items/info/character_book_arg.h"
#include "items/info/goods_info.h"
#include "items/info/skill_info.h"
#include "items/player_display.h"
#include "society/match_log/recorded_items.h"
#include "text/map_picture.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/not_open_yet.h"
#include "ui/parts/drag_items.h"
#include "ui/popup_types.h"
#include "ui/user_info_arg.h"
#include "widgets/collider.h"
#include "widgets/grid.h"
#include "widgets/make.h"
#include "widgets/sprite.h"

using engine::Object;
using engine::Ref;
using items::Part;

namespace {

using Game = std::shared_ptr<const GameRecordHistory>;
using Uses = std::vector<const UserItemRecord*>;

constexpr int turnCell = 64;  // of an icon, as the template's grids have it
constexpr int turnFrame = 8;  // what the ground is wider than its icons
constexpr int turnGap = 40;   // to the next turn's icons; a swipe may begin there, too

// An id that no player of the match has gives an empty name, so callers need no test.
std::string nickNameOf(const GameRecordHistory& game, int64_t playerId) {
  const PlayerRecord* const player = playerOf(game, playerId);
  return player ? player->nickName : "";
}

// Slots 0 and 2 are red, 1 and 3 blue; the colour follows the slot and not who moved first.
bool isRed(const PlayerRecord& player) { return player.slotIndex % 2 == 0; }

std::string pictureOfMap(int32_t mapId) {
  const MAP_BASE_INFO* const map = tables()._mapBaseInfoList.find(mapId);
  if (!map || map->spritePath.view().empty()) return "";
  // spritePath is joined on without a separator, so "07" would end in "record07". If no such asset
  // exists, mapPicture supplies the picture instead; an unknown map or an empty spritePath has
  // already returned an empty path.
  const std::string ofRecords = "Sprite/icon_group/icon_recordmap/record" + map->spritePath.str();
  return engine::assets::exists(ofRecords) ? ofRecords : mapPicture(*map);
}

// --- one turn

class UIGameRecordMatchLog : public engine::Component {
 public:
  void UpdateContent(const Game& game, const Uses& uses);

 private:
  void UpdateItem(const UserItemRecord& use);
  void CreateSkillCard(const UserItemRecord& use, Object& place);
  void CreateGoods(const UserItemRecord& use, Object& place);
  void OnSkillClick(const std::shared_ptr<SkillCard>& card, const UserItemRecord& use) const;
  void OnGoodsClick(const std::shared_ptr<Goods>& goods, const UserItemRecord& use) const;

  // Shared ownership, because the click handlers look up nicknames in it long after UpdateContent
  // has returned.
  Game game_;
  // Both grids get one child for each use shown, an icon in one and an empty place in the other,
  // so their columns stay aligned.
  Bound<widget::Grid> firstTurnGrid_{this, "Item_Upper"}, secondTurnGrid_{this, "Item_Down"};
  Part redTeam_{this, "RedTurn"}, blueTeam_{this, "BlueTurn"}, touch_{this, "touch"};
};
const TemplateClass<UIGameRecordMatchLog> logClass{"UIGameRecordMatchLog",
                                                   "ITEM_POPUP_LAST_GAME_RECORD_MATCH_LOG"};

// Fills a freshly made entry once: it adds to the grids and clears nothing. `uses` must not be
// empty and must share one gameCycle and currentPlayerId, since the first element stands for the
// whole turn; UpdateItems groups them that way.
void UIGameRecordMatchLog::UpdateContent(const Game& game, const Uses& uses) {
  game_ = game;
  for (const UserItemRecord* use : uses) UpdateItem(*use);
  firstTurnGrid_->reposition();
  secondTurnGrid_->reposition();

  // The ground's colour and the number belong to whoever's turn it was, even if the other player
  // used something in it. A player who is not found counts as blue.
  const PlayerRecord* const player = playerOf(*game, uses.front()->currentPlayerId);
  const bool red = player && isRed(*player);
  redTeam_->setActive(red);
  blueTeam_->setActive(!red);
  Object& side = red ? *redTeam_ : *blueTeam_;
  side.find("lbl_Number")->get<widget::Label>()->setText(std::to_string(uses.front()->gameCycle));
  // One grid is enough to count. If every use was skipped the count is 0, and the minimum of 1
  // keeps the ground one cell wide. Three columns give a ground of 3 * 64 + 8 = 200 and a touch
  // area of 3 * 64 + 40 = 232.
  const auto columns = std::max<int>(1, static_cast<int>(firstTurnGrid_->object().childCount()));
  for (const char* ground : {"RecordBG", "RecordBG/SpriteColor"})
    if (const auto widget = side.find(ground)->get<widget::Widget>())
      widget->setSize(columns * turnCell + turnFrame, widget->height());
  const auto touch = touch_->get<widget::Widget>();
  touch->setSize(columns * turnCell + turnGap, touch->height());
  // Cells centred at 0, 64 and 128 have their middle at (3 - 1) * 64 / 2 = 64; a single column
  // gives 0. The height is kept.
  for (Object* centred : {&*side.find("RecordBG"), &*side.find("lbl_Number"), &*touch_})
    centred->setPosition({(columns - 1) * turnCell / 2.f, centred->position().y, 0});
}

// The other row gets an empty place, so that what was used later stands further to the right in both.
void UIGameRecordMatchLog::UpdateItem(const UserItemRecord& use) {
  if (!use.skillCard && !use.goods) return;
  // The row depends on who used the item, not on whose turn it was, so something used during the
  // opponent's turn still lands in its user's row.
  const bool isFirst = use.triggerPlayerId == game_->room.firstPlayerId;
  Object& own = (isFirst ? firstTurnGrid_ : secondTurnGrid_)->object();
  Object& place = widget::addChild(own, "item");
  widget::addChild((isFirst ? secondTurnGrid_ : firstTurnGrid_)->object(), "EmptyItem").add<widget::Widget>();
  // The type and the record that is present must agree. Otherwise the place stays empty but keeps
  // its column.
  if (use.itemType == Define::ITEM_TYPE::ITEM_TYPE_GOODS && use.goods) CreateGoods(use, place);
  if (use.itemType == Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD && use.skillCard) CreateSkillCard(use, place);
}

void UIGameRecordMatchLog::CreateSkillCard(const UserItemRecord& use, Object& place) {
  constexpr float scale = 0.75f;
  const auto card = recordedCard(*game_, use);
  if (!card) return;
  const SkillCardRecord& played = *use.skillCard;
  auto& icon = ITEM_alltype_icon::at(place);
  icon.Initialize(ITEM_alltype_icon::Item{.itemType = use.itemType,
                                          .itemInfoID = played.skillId,
                                          .transcendLevel = played.transcendLevel,
                                          .ownerId = use.triggerPlayerId,
                                          .enchantAbilityId = played.enchantId,
                                          .imprintID = played.imprintId,
                                          .imprintLevel = played.imprintLevel});
  icon.object().setScale({scale, scale, 1});
  // The handler runs after this call has ended, so it takes its own copy of `use` and a share of
  // `card`.
  icon.SetOnClick([this, card, use] { OnSkillClick(card, use); });
}

void UIGameRecordMatchLog::CreateGoods(const UserItemRecord& use, Object& place) {
  constexpr float scale = 0.59f;
  const auto goods = recordedGoods(*game_, use);
  if (!goods) return;
  auto& icon = ITEM_goods_small_list::at(place);
  icon.OnInitialized(goods);
  icon.object().setScale({scale, scale, 1});
  // Same lifetime rule as in CreateSkillCard: `goods` and `use` are copied into the handler.
  icon._clickCb = [this, goods, use](ITEM_goods_small_list&) { OnGoodsClick(goods, use); };
}

void UIGameRecordMatchLog::OnSkillClick(const std::shared_ptr<SkillCard>& card,
                                        const UserItemRecord& use) const {
  const SkillCardRecord& played = *use.skillCard;
  const auto made = PopupManager::ShowPopupEx({.popupType = PopupType::SKILL_LARGE});
  const auto popup = made ? made->get<POPUP_common_popup_skill_large>() : nullptr;
  // The popup may not have been made, or may lack this component; either way the tap ends here.
  if (!popup) return;
  const SkillCardDesc as{.turnEnhance = played.turnEnhance,
                         .reinforceLevel = played.reinforceLevel,
                         .targetPlayerId = played.targetPlayerId,
                         .targetValue = played.targetValue,
                         .targetNickName = nickNameOf(*game_, played.targetPlayerId),
                         .chargeShotValue = played.chargeShotValue};
  popup->Set(card, {.nickName = nickNameOf(*game_, use.currentPlayerId)},
             {.param = as,
              .isShowTransform = played.useTransform == 0,
              .isHideTransformButton = true,
              .isShowTooltip = true,
              .matchStart = card->HologramTime()});
}

void UIGameRecordMatchLog::OnGoodsClick(const std::shared_ptr<Goods>& goods,
                                        const UserItemRecord& use) const {
  const MasteryRecord& mastery = use.goods->mastery;
  const auto popup = POPUP_goods_popup_info::Show(
      {._goods = goods,
       .listResearchNote = goods->_listResearchNote,
       .masteryData = USER_MASTERY_EQUIP_INFO{{mastery.masteryActiveRate, mastery.masteryBuffActiveRate},
                                              mastery.masteryAbilityId,
                                              mastery.masteryAbilityValue},
       ._isHideBtn = true});
  if (popup) popup->SetEdition(nickNameOf(*game_, use.triggerPlayerId));
}

// --- one match

struct UIPlayerHistory {
  // Every path starts from the row, so one struct serves both sides: the root "User_info_L" binds
  // WinObj at "User_info_L/SCORE/Win". The row is passed in because this struct is no component
  // itself.
  UIPlayerHistory(engine::Component* row, const std::string& root)
      : Root{row, root},
        CharSmallList{row, root + "/CHARACTER_SMALL_LIST"},
        DiceIcon{row, root + "/ITEM_DICE_SMALL"},
        UserInfoObj{row, root + "/INFO"},
        RedBg{row, root + "/RedBG"},
        BlueBg{row, root + "/BlueBG"},
        WinObj{row, root + "/SCORE/Win"},
        LoseObj{row, root + "/SCORE/Lose"},
        NationalFlagObj{row, root + "/INFO/national_flag"},
        PinButtonObj{row, root + "/INFO/pin_button"},
        NationalFlagTex{row, root + "/INFO/national_flag/flag"},
        PinButtonTex{row, root + "/INFO/pin_button/icon_pin_button"},
        NickName{row, root + "/INFO/user_info/user_name/label"},
        Level{row, root + "/INFO/user_info/user_level/label"},
        WinVey{row, root + "/SCORE/Win/Prize_Money/vey"} {}

  Part Root, CharSmallList, DiceIcon, UserInfoObj, RedBg, BlueBg, WinObj, LoseObj, NationalFlagObj,
      PinButtonObj;
  Bound<widget::Texture> NationalFlagTex, PinButtonTex;
  Bound<widget::Label> NickName, Level, WinVey;
};

class UIGameRecordHistory : public ListRow<Game> {
 public:
  void Show(const Game& game) override;

 private:
  void UpdatePlayer(const UIPlayerHistory& panel, const PlayerRecord& player);
  static void showCharacter(engine::Object& place, const PlayerRecord& player);
  static void showDice(engine::Object& place, const PlayerRecord& player);
  void UpdateItems(const Game& game);
  // Parameters are taken by value, because a coroutine's reference parameters can dangle once it
  // is suspended. The pointers in `turns` lead into `game`, so that share must live as long as
  // they do.
  engine::Routine showTurns(Game game, std::vector<Uses> turns);

  UIPlayerHistory first_{this, "User_info_L"}, other_{this, "User_info_R"};
  Bound<widget::Texture> mapTexture_{this, "map_info"};
  Part itemLogRed_{this, "RecordBG"}, itemLogBlue_{this, "RecordBG_2"};
  Bound<widget::ScrollView> horizontalScrollView_{this, "Scroll View"};
  Bound<widget::Table> table_{this, "Scroll View/Table"};
};
const TemplateClass<UIGameRecordHistory> gameClass{"UIGameRecordHistory", "ITEM_POPUP_LAST_GAME_RECORD_LIST"};

void UIGameRecordHistory::Show(const Game& game) {
  mapTexture_->setPath(pictureOfMap(game->room.mapId));
  const PlayerRecord* const first = playerOf(*game, game->room.firstPlayerId);
  // Found by address, so playerOf has to return a pointer into game->players. With two players
  // this is the one who did not start; if nobody matches firstPlayerId, it is the last in the list
  // and the left panel is hidden.
  const PlayerRecord* other = nullptr;
  for (const PlayerRecord& player : game->players)
    if (&player != first) other = &player;
  for (const auto& [panel, player] : {std::pair(&first_, first), std::pair(&other_, other)}) {
    panel->Root->setActive(player);
    if (player) UpdatePlayer(*panel, *player);
  }
  // The log's ground takes the colour of who moved first, and red if that player is not found.
  const bool red = !first || isRed(*first);
  itemLogRed_->setActive(red);
  itemLogBlue_->setActive(!red);
  UpdateItems(game);
}

// Groups the uses into turns by gameCycle and currentPlayerId, in order of first appearance. Uses
// keyed (1, A), (1, B), (1, A), (2, A) become three turns: uses 0 and 2, then use 1, then use 3.
void UIGameRecordHistory::UpdateItems(const Game& game) {
  std::vector<Uses> turns;
  std::map<std::pair<int64_t, int64_t>, size_t> places;  // in `turns`
  for (const UserItemRecord& use : game->use_items) {
    // try_emplace leaves a known key's value alone; for a new key it stores turns.size(), the
    // index of the turn that emplace_back then creates.
    const auto [place, isNew] = places.try_emplace({use.gameCycle, use.currentPlayerId}, turns.size());
    if (isNew) turns.emplace_back();
    turns[place->second].push_back(&use);
  }
  // Comes after the grouping, because erasing shifts the indices held in `places`. Turns whose
  // player is not in the match are dropped whole.
  std::erase_if(turns, [&](const Uses& turn) { return !playerOf(*game, turn.front()->currentPlayerId); });
  // destroyNow matters in the loop below: it ends only once childCount has fallen to 0, which a
  // removal delayed to a later frame would prevent.
  Object& table = table_->object();
  while (table.childCount() > 0) table.child(0).destroyNow();
  if (const auto list = object().inParents<widget::Panel>())  // the log is drawn over its row
    horizontalScrollView_->panel()->setDepth(list->depth() + 1);
  horizontalScrollView_->resetPosition();
  restart(showTurns(game, std::move(turns)), "showTurns");
}

// Shows one turn in each frame, because a long match has more pictures than one frame can load.
engine::Routine UIGameRecordHistory::showTurns(Game game, std::vector<Uses> turns) {
  Object& table = table_->object();
  for (const Uses& turn : turns) {
    const auto entry =
        engine::assets::instantiate("Prefab/GUI/Lobby/ITEM_POPUP_LAST_GAME_RECORD_MATCH_LOG", &table);
    if (!entry) co_return;
    entry->getOrAdd<UIGameRecordMatchLog>().UpdateContent(game, turn);
    // Comes after UpdateContent, so that colliders of the icons it has just created are reached as
    // well.
    for (const auto& touched : entry->allInChildren<widget::Collider>(true))
      touched->object().getOrAdd<UIDragScrollViewEx>();
    table_->reposition();
    co_await engine::nextFrame();
  }
}

void UIGameRecordHistory::showCharacter(engine::Object& place, const PlayerRecord& player) {
  USER_ITEM_CHARACTER record;
  record.iteminfo_char_ID = player.character.charId;
  record.grade = player.character.grade;
  auto& face = ITEM_character_small_list::at(place);
  const auto character = Character::Create(record);
  if (!character) return;
  face.InitializeItem(character);
  face.SetActiveLevel(false);
  face.SetClickCb([character](ITEM_character_small_list&) {
    const auto& books = tables()._characterBookInfoList;
    const int32_t id = character->iteminfo_char_ID();
    // A character with no row in the book list gets a toast instead of the popup.
    if (std::ranges::find(books, id, &CharacterBookInfo::iteminfo_id) == books.end())
      return PopupManager::ShowToastID("unsupported_Item_toast");
    showAskedPopup({.popupType = PopupType::CHARACTER_BOOK_INFO,
                    .arg = CharacterBookCardArg{.character = character, .IsShowCurrentGrade = true}});
  });
}

// The recorded enchant value travels inside `dice` to the tap handler, which passes it on as
// showGrade. A dice id without a table row makes the tap do nothing.
void UIGameRecordHistory::showDice(engine::Object& place, const PlayerRecord& player) {
  USER_ITEM_DICE dice;
  dice.iteminfo_dice_ID = player.dice.diceId;
  dice.enchant_value = player.dice.enchantValue;
  ITEM_dice_small::at(place).Init(dice, false, [](const USER_ITEM_DICE& shown, bool) {
    if (const ITEM_DICE* const row = tables().GetItemInfo<ITEM_DICE>(shown.iteminfo_dice_ID))
      PopupManager::ShowPopupEx({.popupType = PopupType::DICE_POPUP_INFO,
                                 .arg = DiceKindArg{.itemDiceInfo = row,
                                                    .showGrade = static_cast<int32_t>(shown.enchant_value),
                                                    .isOpponentItem = true,
                                                    .IsHideButtons = true,
                                                    .titleNameKey = "dice_info_popup_title"}});
  });
}

void UIGameRecordHistory::UpdatePlayer(const UIPlayerHistory& panel, const PlayerRecord& player) {
  showCharacter(*panel.CharSmallList, player);
  showDice(*panel.DiceIcon, player);
  panel.NickName->setText(player.nickName);
  panel.Level->setText(std::to_string(tables().ExpToUserLevel(player.exp)));
  util::SetNationalFlagOrPinButton({*panel.NationalFlagObj, *panel.NationalFlagTex},
                                   {*panel.PinButtonObj, *panel.PinButtonTex}, player.mcc, player.pinButton);
  // Compared with 1 and 0 separately, so any other value hides both marks.
  panel.WinObj->setActive(player.isWin == 1);
  panel.LoseObj->setActive(player.isWin == 0);
  // The label lies under SCORE/Win, so the amount shows only when isWin is 1, though it is set
  // every time.
  panel.WinVey->setText(StringManager::GetStringFromMoney(player.veyChange));
  panel.RedBg->setActive(isRed(player));
  panel.BlueBg->setActive(!isRed(player));
  // The id is copied because `player` is a reference that the tap handler may outlive; ids of 0
  // and below open nothing.
  items::onTap(*panel.UserInfoObj, *this, [id = player.playerId] {
    if (id > 0) PopupManager::ShowPopupEx({.popupType = PopupType::USER_INFO, .arg = UserInfoArg{id}});
  });
}

// Takes the parsed matches as its argument and turns them into shared, constant records that the
// rows, turn entries and click handlers can hold without copying a match.
class POPUP_lobby_popup_last_game_record : public PopupWith<std::vector<GameRecordHistory>> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack({}, "Panel/btn_close");
    tooltip_->setActive(false);
    items::onTap(*aboutLog_, *this, [this] { tooltip_->setActive(!tooltip_->active()); });
    const USER_GAME_RECORD& own = global().gameRecordInfo;
    // The totals are the account's ladder counts, not a count of the matches listed: 12 wins and 8
    // losses give 20, 12 and 8.
    title_->setText(text::of("last_match_record_title", own.ladderWinCount + own.ladderLoseCount,
                             own.ladderWinCount, own.ladderLoseCount));
    std::vector<Game> games;
    // Each match is moved out, so arg() holds only moved-from records afterwards and must not be
    // read again for their contents.
    for (GameRecordHistory& game : arg())
      games.push_back(std::make_shared<GameRecordHistory>(std::move(game)));
    games_.set(std::move(games));
  }

 private:
  Rows<UIGameRecordHistory> games_{this, "Panel/ScrollView",
                                   "Prefab/GUI/Lobby/ITEM_POPUP_LAST_GAME_RECORD_LIST", "Panel/empty"};
  Bound<widget::Label> title_{this, "Panel/Title/lbl_title"};
  Part tooltip_{this, "Panel/tooltip_option"}, aboutLog_{this, "Panel/Title/btn_tooltip"};
};
const Popup<POPUP_lobby_popup_last_game_record> registered{"POPUP_lobby_popup_last_game_record"};

}  // namespace
