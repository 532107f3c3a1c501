#include "match/talk/emotion_balloons.h"

#include "core/game_state.h"
#include "core/sound_manager.h"
#include "data/records/rows_character.h"
#include "data/records/rows_event.h"
#include "data/records/rows_pet.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "engine/random.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/story_match.h"
#include "match/goods/match_goods.h"
#include "match/hud/ingame_hud.h"
#include "match/pieces/alert_control.h"
#include "net/messages/match_talk.h"
#include "text/string_manager.h"
#include "ui/template_class.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/sprite.h"

using enum EMOTION_TYPE::Type;

namespace {

const TemplateClass<UIIngameHudEmoticon> registered{"UIIngameHudEmoticon", "HUD_EMOTICON_BALLOON"};
const MatchView<EmotionBalloons> view{ViewOrder::emotionBalloons};

constexpr float shownFor = 2;  // seconds

const INGAME_HUD_EMOTICON* pictureOf(int32_t type) {
  int32_t id = -1;
  if (type >= ET_IMOTICON_START && type <= ET_IMOTICON_END) id = type;
  if (type >= ET_MEMBERSHIP_IMOTICON_START && type <= ET_MEMBERSHIP_IMOTICON_END)
    id = ET_IMOTICON_END + 1 + type - ET_MEMBERSHIP_IMOTICON_START;
  if (type > ET_PET_IMOTICON_START && type < ET_PET_IMOTICON_END)
    if (const auto* emoji = tables().PetEmojis.find(type - ET_PET_IMOTICON_START)) id = emoji->emoticonId;
  return tables().InGameEmoticons.find(id);
}

bool isEveryday(const Emotion& emotion) { return emotion.type >= ET_BUILD && emotion.type <= ET_LOAN; }

// Emotions about everyday moves are spoken only now and then.
bool isSpoken(const Emotion& emotion) {
  constexpr int often = 30;  // percent
  return !emotion.isSystem && (!isEveryday(emotion) || engine::random::range(0, 100) < often);
}

}  // namespace

// --- one balloon

// The frame is mirrored, and what it holds is mirrored back.
void UIIngameHudEmoticon::Initialize(Pivot pivot) {
  const engine::Vec3 mirror{pivot == LeftBottom || pivot == LeftTop ? -1.0f : 1.0f,
                            pivot == LeftTop || pivot == RightTop ? -1.0f : 1.0f, 1};
  for (engine::Object* part : {&object(), &sprite_->object(), &*labelPivot_}) part->setScale(mirror);
  object().setActive(false);
}

void UIIngameHudEmoticon::setText(const std::string& text) { label_->setText(text); }

void UIIngameHudEmoticon::showPicture(const std::string& sprite, const std::string& animation,
                                      float seconds) {
  sprite_->setName(sprite);
  show("ingame_hud_" + animation, seconds);
}

void UIIngameHudEmoticon::show(const std::string& clip, float seconds) {
  object().setActive(false);  // ends the time of the last one
  object().setActive(true);
  playClips(object(), clip);
  start(hideAfter(seconds));
}

engine::Routine UIIngameHudEmoticon::hideAfter(float seconds) {
  co_await engine::seconds(seconds);
  object().setActive(false);
}

// --- all balloons

void EmotionBalloons::created() {
  stage_ = object().get<MatchStage>();
  const ingame_main& main = stage_->main();
  main.joined.listen(*this, [this](const Player& player) { join(player.PlayerID()); });
  main.at<Emotion>(*this, [this](const Emotion& emotion) { ShowEmotionBalloon(emotion); });
  // These are told at the same panel.
  main.at<GoodsAlert>(*this, [this](const GoodsAlert& alert) { giveWay(alert.playerID); });
  main.at<StartItemApplies>(*this, [this](const StartItemApplies& item) { giveWay(item.playerID); });
  main.onArrival<P_GC_EMOTICON>(*this, [this, &main](const P_GC_EMOTICON& p) {
    const Player* sender = main.GetPlayer(p.playerID);
    if (sender && !sender->IsBlockEmoticon && !isMiniBattleEmoticon(p.emotionType))
      ShowEmotionBalloon({p.playerID, p.emotionType});
  });
}

void EmotionBalloons::join(int64_t playerID) {
  using Balloon = UIIngameHudEmoticon;
  constexpr std::array pivots{Balloon::RightBottom, Balloon::LeftBottom, Balloon::LeftTop, Balloon::RightTop};
  const int32_t index = stage_->GetHUDIndex(playerID);
  if (index < 0 || index >= std::ssize(pivots) || !stage_->_uiRoot) return;
  const auto place = stage_->_uiRoot->find(
      text::format("{0}/HUD_0{1}_emoticon_balloon", UIIngameHud::anchorName(index), index + 1));
  if (const auto made = place ? widget::addTemplate(*place, "Prefab/HUD_EMOTICON_BALLOON") : nullptr) {
    balloons_[playerID] = made->getOrAdd<Balloon>();
    balloons_[playerID]->Initialize(pivots[index]);
    if (const auto piece = stage_->GetCharAlert(playerID))
      piece->spoke.listen(*this, [this, playerID] { giveWay(playerID); });
  }
}

// Nobody says two things at once: what a piece says, or an item tells, takes the place of what the match has
// prompted.
void EmotionBalloons::giveWay(int64_t playerID) {
  if (prompted_.erase(playerID) && balloons_[playerID]) balloons_[playerID]->hide();
}

UIIngameHudEmoticon* EmotionBalloons::balloonOf(int64_t playerID) const {
  if (gameState<StoryMatch>().hasGoals() || !stage_->main().GetPlayer(playerID)) return nullptr;
  const auto found = balloons_.find(playerID);
  if (found != balloons_.end()) return found->second.get();
  engine::log("[ShowEmotionBalloon] transEmoticonBalloon == null id: " + std::to_string(playerID));
  return nullptr;
}

void EmotionBalloons::ShowEmotionBalloon(const Emotion& emotion) {
  UIIngameHudEmoticon* balloon = balloonOf(emotion.playerID);
  if (!balloon) return;
  const INGAME_HUD_EMOTICON* picture = pictureOf(emotion.type);
  const int32_t character =
      stage_->main().ExpectPlayer(emotion.playerID).EquipInfo().character.iteminfo_char_ID;
  const EMOTION_INFO* line = picture ? nullptr : tables().GetCharacterEmotionInfo(character, emotion.type);
  if (!picture && !line) return;  // and what the piece says stays
  if (emotion.isSystem || isEveryday(emotion)) {
    prompted_.insert(emotion.playerID);
    if (const auto piece = stage_->GetCharAlert(emotion.playerID)) piece->OffCurrentAlert();
  } else {
    prompted_.erase(emotion.playerID);
  }
  if (picture) return balloon->showPicture(picture->image.str(), picture->animation.str(), shownFor);
  if (!line->soundName.str().empty() && isSpoken(emotion)) SoundManager::PlayEffect(line->soundName.str());
  balloon->setText(strings().GetString(line->stringID.str()));
  balloon->showText(shownFor);
}

void EmotionBalloons::ShowEmotionBalloon(int64_t playerID, const std::string& stringKey, int32_t value) {
  UIIngameHudEmoticon* balloon = balloonOf(playerID);
  if (!balloon) return;
  balloon->setText(strings().GetSpecialString(stringKey, value));
  // A text that is shown keeps its time; a picture makes way.
  if (!balloon->showsText()) balloon->showText(shownFor);
}

void EmotionBalloons::ShowStoryLine(int32_t characterId, const std::string& stringKey, float showTime) {
  for (const auto& player : stage_->main()._players) {
    const auto balloon = balloons_.find(player->PlayerID());
    if (player->EquipInfo().character.iteminfo_char_ID != characterId || balloon == balloons_.end()) continue;
    balloon->second->setText(strings().GetString(stringKey));
    return balloon->second->showText(showTime);
  }
}
