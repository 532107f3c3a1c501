// A scene of the story: figures in front of a background who talk until the player has read it all. The rows
// of its script change the stage by short commands, and then somebody speaks.
#include <sstream>

#include "core/sound_manager.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "items/characters/large_portrait.h"
#include "text/string_manager.h"
#include "tutorial/story/storymode_manager.h"
#include "ui/find.h"
#include "ui/kit.h"
#include "ui/parts/clip_parts.h"
#include "widgets/listener.h"
#include "widgets/make.h"
#include "widgets/root.h"
#include "widgets/texture.h"
#include "widgets/typewriter.h"

using engine::Routine;

namespace {

constexpr size_t places = 5;  // for figures
constexpr std::array<int, places> usualDepth{2, 1, 3, 1, 2};
constexpr int speakersDepth = 4;

float passed() { return engine::World::current().time.frame; }

class StoryScriptManager : public engine::Component {
 public:
  bool _isTestMode = false;  // alone in a scene, to look at a script
  std::string _storyStr;
  bool _isSkip = false, _isReplay = false;

  void created() override;
  void fields(engine::FieldVisitor& f) override {
    f("_isTestMode", _isTestMode);
    f("_storyStr", _storyStr);
  }
  void Show();
  void OnButton_Skip();

 private:
  // A command's words after its name. What is missing is empty, or 0.
  struct Words {
    std::span<const std::string> all;
    const std::string& text(size_t i) const {
      static const std::string none;
      return i < all.size() ? all[i] : none;
    }
    int32_t number(size_t i) const { return static_cast<int32_t>(data::integer(text(i)).value_or(0)); }
    float real(size_t i) const { return static_cast<float>(data::real(text(i)).value_or(0)); }
    size_t place() const {  // of a figure; one that there is not ends the command
      const int32_t pivot = number(0);
      if (pivot < 1 || pivot > std::ssize(usualDepth))
        throw std::invalid_argument("a script names the place " + text(0));
      return pivot - 1;
    }
  };
  using Command = void (StoryScriptManager::*)(const Words&);
  static const std::map<std::string, Command, std::less<>>& commands();

  // --- the flow
  Routine CoStoryFlow();
  void PlayStory(const STORY_SCRIPT& script);
  Routine WaitDelayTime(float seconds);
  void OnButton_Next();
  void leave();

  // --- commands
  void bg(const Words& words);
  void character(const Words& words);
  void face(const Words& words);
  void ani(const Words& words);
  void flip(const Words& words);
  void depth(const Words& words);
  void setDepth(size_t place, int depth);
  void delay(const Words& words) { start(WaitDelayTime(words.real(0))); }
  void waitani(const Words& words);
  void bgm(const Words& words);
  void bgmoff(const Words& words);
  void fxsound(const Words& words);
  void eff(const Words& words);
  void eff_off(const Words& words);
  void effani(const Words& words);
  void emotic(const Words& words);
  void fade(const Words& words);
  void shake(const Words& words);

  Routine ReduceBGMVolume(float time);
  Routine fadeTo(float from, float to, float time);
  Routine CoCharPivotScale(size_t place, float from, float to);

  // --- who speaks, and what
  void SetNameLabel(std::string_view name, std::string_view nameDesc);
  void SetCharCover(int32_t pivotNum);
  void WriteScript(std::string_view key);
  bool showLine(size_t line);  // false for a blank one, and without a place for it
  void OnFinishTextArea(size_t next);
  void clearText();

  using Object = Bound<engine::Object>;
  BoundList<widget::Label> lbTextArea_{this, "CAM_art_2/Anchor_bottom/bg_panel/textObj/textArea{1..3}"};
  Bound<widget::Label> lbName_{this, "CAM_art_2/Anchor_bottom/bg_panel/name1"};
  Bound<widget::Label> lbNameDesc_{this, "CAM_art_2/Anchor_bottom/bg_panel/nameDesc"};
  Bound<widget::Collider> goBtnNext_{this, "CAM_art_2/Anchor_bottom/bg_panel/btn_next"};
  Bound<widget::Button> goBtnSkip_{this, "CAM_art_4/Anchor_top/panel/btn_skip"};
  Bound<widget::Texture> spriteBG_{this, "CAM_art_1/bg/Img_scene_bg"};
  Bound<widget::Texture> textureFade_{this, "CAM_art_4/Anchor_top/panel/fadeBG/BG"};
  Object goBgEffect_{this, "CAM_art_1/bg_effect"}, goStoryEffect_{this, "CAM_art_1/story_scene_pivot"},
      goTopEffect_{this, "CAM_art_3/top_effect"};
  BoundList<engine::Object> aniCamera_{this, "CAM_art_{1..4}"};
  BoundList<engine::Object> goCharPivotAni_{this, "CAM_art_2/Anchor_bottom/Char_Pivot/Pivot{1..5}/pivot_ani"};
  BoundList<engine::Object> goScriptPivot_{
      this, "CAM_art_2/Anchor_bottom/Char_Pivot/Pivot{1..5}/pivot_ani/script_pivot"};
  BoundList<engine::Object> goCharPivot_{
      this,
      "CAM_art_2/Anchor_bottom/Char_Pivot/Pivot{1..5}/pivot_ani/script_pivot/scail_script/portrait_pivot"};
  BoundList<widget::Texture> textureEmotic_{
      this, "CAM_art_2/Anchor_bottom/Char_Pivot/Pivot{1..5}/pivot_ani/emoticon_pivot/emoticon"};
  Object bgmAudio_{this, "Sound/BGM"}, effectAudio_{this, "Sound/EffectSound"};

  std::array<GUICharacterLargePrefab::Portrait, places> guiCharacterLarge_;
  std::array<int, places> depth_ = usualDepth;  // of the places, whoever stands there
  std::map<std::string, engine::Ref<engine::Object>, std::less<>> storyScenes_;
  std::vector<std::string> lines_;
  size_t playIndex_ = 0;
  bool isNext_ = false;        // the row may end
  bool isFinishText_ = false;  // all lines are typed: the next tap leads on
  bool hasLeft_ = false;
};
const TemplateClass<StoryScriptManager> player{"StoryScriptManager", "COMMON_POPUP_STORY_SCRIPT"};

engine::AudioSource& sourceOn(engine::Object& object) { return object.getOrAdd<engine::AudioSource>(); }

IStoryScene* sceneOn(engine::Object& object) {
  for (const auto& component : object.allInChildren<engine::Component>(true))
    if (auto* scene = dynamic_cast<IStoryScene*>(component.get())) return scene;
  return nullptr;
}

// --- the flow

void StoryScriptManager::created() {
  if (!_isTestMode) return;
  DataManager::get().LoadData();
  StringManager::Instance().LoadData("kr");
  Show();
}

void StoryScriptManager::Show() {
  if (_storyStr.empty()) return;
  // The anchors were placed before the popup had its layer.
  for (const auto& anchor : object().allInChildren<widget::Anchor>(true)) anchor->place();
  widget::Listener::of(goBtnNext_->object()).click.set([this](engine::Object&) { OnButton_Next(); }, this);
  goBtnSkip_->clicked.set([this] { OnButton_Skip(); }, this);
  goBtnSkip_->object().setActive(_isSkip);
  for (size_t i = 0; i < lbTextArea_.size(); ++i)
    lbTextArea_[i]->object().getOrAdd<widget::Typewriter>().finished.set(
        [this, next = i + 1] { OnFinishTextArea(next); }, this);
  clearText();
  start(CoStoryFlow(), "CoStoryFlow");
}

Routine StoryScriptManager::CoStoryFlow() {
  const auto rows = tables()._storyModeScriptMap.find(_storyStr);
  for (playIndex_ = 0; playIndex_ < rows.size(); ++playIndex_) {
    const STORY_MODE_SCRIPT& row = rows[playIndex_];
    isNext_ = false;
    for (const STORY_SCRIPT& script : row.scriptListStory) {
      PlayStory(script);
      const std::string name = data::lowerCase(data::trimmed(script.name));
      if (name != "delay" && name != "waitani") continue;
      co_await engine::until([this] { return isNext_; });
      isNext_ = false;
    }
    if (row.storyScript.empty()) continue;
    SetNameLabel(row.name.view(), row.nameDesc.view());
    WriteScript(row.storyScript.view());
    if (!row.speakPivot.empty())
      SetCharCover(static_cast<int32_t>(data::integer(row.speakPivot.view()).value_or(0)));
    co_await engine::until([this] { return isNext_; });
  }
  leave();
}

void StoryScriptManager::leave() {
  if (hasLeft_) return;
  hasLeft_ = true;
  stop("CoStoryFlow");
  StorymodeManager::Instance().MoveNext(true);
  if (const auto popup = object().get<POPUP_Base>(); popup && !_isTestMode) closeUnlessMatchFollows(*popup);
}

void StoryScriptManager::OnButton_Skip() { leave(); }

// The first tap shows the whole text at once, the next one leads on.
void StoryScriptManager::OnButton_Next() {
  if (isFinishText_) {
    isFinishText_ = false;
    isNext_ = true;
    return;
  }
  for (size_t i = 0; i < std::min(lines_.size(), lbTextArea_.size()); ++i) {
    showLine(i);
    lbTextArea_[i]->object().getOrAdd<widget::Typewriter>().finish();
  }
  isFinishText_ = true;
}

Routine StoryScriptManager::WaitDelayTime(float seconds) {
  goBtnNext_->setEnabled(false);
  co_await engine::seconds(seconds);
  goBtnNext_->setEnabled(true);
  clearText();
  isNext_ = true;
}

// --- commands

const std::map<std::string, StoryScriptManager::Command, std::less<>>& StoryScriptManager::commands() {
  using My = StoryScriptManager;
  static const std::map<std::string, Command, std::less<>> all{
      {"bg", &My::bg},           {"char", &My::character},  {"face", &My::face},
      {"ani", &My::ani},         {"flip", &My::flip},       {"depth", &My::depth},
      {"delay", &My::delay},     {"waitani", &My::waitani}, {"bgm", &My::bgm},
      {"bgmoff", &My::bgmoff},   {"fxsound", &My::fxsound}, {"eff", &My::eff},
      {"eff_off", &My::eff_off}, {"effani", &My::effani},   {"emotic", &My::emotic},
      {"fade", &My::fade},       {"shake", &My::shake}};
  return all;
}

void StoryScriptManager::PlayStory(const STORY_SCRIPT& script) {
  const auto found = commands().find(data::lowerCase(data::trimmed(script.name)));
  if (found == commands().end()) {
    if (_isTestMode) PopupManager::ShowToast("스크립트를 잘못 입력 하셨습니다 : " + script.name);
    return engine::logError(script.name + " is unknown script.");
  }
  try {
    (this->*found->second)({script.args});
  } catch (const std::invalid_argument& wrong) {
    engine::logError(_storyStr + ": " + wrong.what());
  }
}

// With a second word the background is for replays only.
void StoryScriptManager::bg(const Words& words) {
  const bool isShown = words.all.size() < 2 || (words.number(1) == 1 && _isReplay);
  spriteBG_->object().setActive(isShown);
  if (isShown) spriteBG_->setPath("Story_Mode/Sprite/Background/" + words.text(0));
}

void StoryScriptManager::character(const Words& words) {
  const size_t place = words.place();
  GUICharacterLargePrefab::Portrait& figure = guiCharacterLarge_[place];
  if (words.number(1) == 0) {
    if (figure) figure->object().destroy();
    figure = {};
    return;
  }
  figure = GUICharacterLargePrefab::Create(words.number(1), *goCharPivot_[place], depth_[place] * 10);
  if (figure) figure->SetStoryMode();
}

void StoryScriptManager::face(const Words& words) {
  if (const auto& figure = guiCharacterLarge_[words.place()]) figure->SetFaceStory(words.text(1));
}

void StoryScriptManager::ani(const Words& words) {
  const auto clips = goCharPivotAni_[words.place()]->get<engine::ClipPlayer>();
  if (clips) {
    clips->stop();
    clips->queue(words.text(1));
  }
}

void StoryScriptManager::flip(const Words& words) {
  engine::Object& figure = *goCharPivot_[words.place()];
  if (words.number(1) != 1) return;
  const engine::Vec3 scale = figure.scale();
  figure.setScale({-scale.x, scale.y, scale.z});
}

void StoryScriptManager::depth(const Words& words) { setDepth(words.place(), words.number(1)); }

void StoryScriptManager::setDepth(size_t place, int depth) {
  depth_[place] = depth;
  if (const auto& figure = guiCharacterLarge_[place]) figure->SetDepth(depth * 10);
}

// Without such a scene nothing ends the wait but the player's taps.
void StoryScriptManager::waitani(const Words& words) {
  const auto found = storyScenes_.find(words.text(0));
  IStoryScene* scene = found != storyScenes_.end() && found->second ? sceneOn(*found->second) : nullptr;
  if (scene) start(WaitDelayTime(scene->EndTime()));
}

void StoryScriptManager::bgm(const Words& words) {
  stop("ReduceBGMVolume");
  engine::AudioSource& music = sourceOn(*bgmAudio_);
  music.stop();
  music.loop = true;
  music.setVolume(SoundManager::MuteBGM() ? 0 : musicVolume);
  music.setSound(util::GetSoundResourceObject("Sound/" + words.text(0)));
  music.play();
}

void StoryScriptManager::bgmoff(const Words& words) {
  restart(ReduceBGMVolume(words.real(0)), "ReduceBGMVolume");
}

Routine StoryScriptManager::ReduceBGMVolume(float time) {
  for (float t = 0; t < time; co_await engine::nextFrame()) {
    t += passed();
    sourceOn(*bgmAudio_).setVolume(SoundManager::MuteBGM() ? 0 : std::max(musicVolume * (1 - t / time), 0.f));
  }
}

void StoryScriptManager::fxsound(const Words& words) {
  engine::AudioSource& effect = sourceOn(*effectAudio_);
  effect.stop();
  effect.setVolume(SoundManager::MuteEffectSound() ? 0 : 1);
  effect.setSound(util::GetSoundResourceObject("Sound/" + words.text(0)));
  effect.play();
}

void StoryScriptManager::eff(const Words& words) {
  enum Kind : int32_t { behind = 1, scene, above };
  const int32_t kind = words.number(0);
  if (kind < behind || kind > above) return;
  const std::array parents{&*goBgEffect_, &*goStoryEffect_, &*goTopEffect_};
  engine::Object& parent = *parents[kind - behind];
  const std::string& name = words.text(1);
  const auto made = widget::addTemplate(
      parent, (kind == scene ? "Story_Mode/Prefab/story_scene/" : "Story_Mode/Prefab/effect/") + name);
  if (!made) return engine::logError("a story lacks its effect " + name);
  made->setName(name);
  made->setLayer(parent.layer(), true);
  constexpr int overTheBackground = 10;
  widget::addDepth(*made, overTheBackground);
  if (IStoryScene* shown = kind == scene ? sceneOn(*made) : nullptr) {
    shown->Initialize();
    storyScenes_.try_emplace(name, made);
  }
}

void StoryScriptManager::eff_off(const Words& words) {
  const std::string& name = words.text(0);
  for (engine::Object* parent : {&*goBgEffect_, &*goStoryEffect_, &*goTopEffect_})
    if (const auto shown = parent->find(name)) {
      shown->destroy();
      break;
    }
  storyScenes_.erase(name);
}

void StoryScriptManager::effani(const Words& words) {
  const auto shown = util::Find(*goStoryEffect_, words.text(0));
  if (const auto clips = shown ? shown->get<engine::ClipPlayer>() : nullptr) clips->replay(words.text(1));
}

void StoryScriptManager::emotic(const Words& words) {
  const Bound<widget::Texture>& emoticon = textureEmotic_[words.place()];
  emoticon->object().setActive(words.number(1) != 0);
  if (words.number(1) != 0)
    emoticon->setPath("Story_Mode/Sprite/emoticon/emoticon_0" + std::to_string(words.number(1)));
}

void StoryScriptManager::fade(const Words& words) {
  enum Mode : int32_t { out, in, outSlowly };
  const int32_t mode = words.number(0);
  if (mode < out || mode > outSlowly) return;
  const float from = mode == in ? 1 : 0;
  restart(fadeTo(from, 1 - from, mode == outSlowly ? 2 : 1), "fade");
}

Routine StoryScriptManager::fadeTo(float from, float to, float time) {
  textureFade_->object().setActive(true);
  for (float t = 0; t < time; co_await engine::nextFrame()) {
    t += passed();
    textureFade_->setAlpha(std::lerp(from, to, std::min(t / time, 1.f)));
  }
  textureFade_->object().setActive(to > 0);
}

void StoryScriptManager::shake(const Words&) {
  for (const auto& camera : aniCamera_)
    if (const auto clips = camera->get<engine::ClipPlayer>()) clips->queue("shake_cam");
}

// --- who speaks, and what

void StoryScriptManager::SetNameLabel(std::string_view name, std::string_view nameDesc) {
  if (!name.empty()) {
    lbName_->object().setActive(true);
    lbName_->setText(text::of(data::trimmed(name)));
  }
  if (!nameDesc.empty()) {
    lbNameDesc_->object().setActive(true);
    lbNameDesc_->setText("(" + text::of(data::trimmed(nameDesc)) + ")");
  }
}

void StoryScriptManager::SetCharCover(int32_t pivotNum) {
  constexpr float usual = 1, speaking = 1.15f;
  const bool somebodySpeaks = pivotNum != 0 && pivotNum <= std::ssize(guiCharacterLarge_);
  for (size_t i = 0; i < places; ++i) {
    const auto& figure = guiCharacterLarge_[i];
    if (!figure) continue;
    const bool speaks = pivotNum == static_cast<int32_t>(i) + 1;
    setDepth(i, speaks ? speakersDepth : usualDepth[i]);
    figure->SetCover(somebodySpeaks && !speaks);
    const float now = goScriptPivot_[i]->scale().x;
    if (speaks || now > usual) start(CoCharPivotScale(i, now, speaks ? speaking : usual));
  }
}

Routine StoryScriptManager::CoCharPivotScale(size_t place, float from, float to) {
  constexpr float time = 0.1f;
  for (float t = 0; t < time; co_await engine::nextFrame()) {
    t += passed();
    const float scale = std::lerp(from, to, std::min(t / time, 1.f));
    goScriptPivot_[place]->setScale({scale, scale, 1});
  }
}

void StoryScriptManager::clearText() {
  for (const auto& area : lbTextArea_) {
    area->object().setActive(false);
    area->setText("");
  }
}

void StoryScriptManager::WriteScript(std::string_view key) {
  clearText();
  lines_.clear();
  isFinishText_ = false;
  const std::string trimmed = data::trimmed(key);
  if (data::lowerCase(trimmed) == "#clear") {
    for (const auto& label : {&lbName_, &lbNameDesc_}) {
      (*label)->setText("");
      (*label)->object().setActive(false);
    }
    isNext_ = true;
    return;
  }
  std::istringstream whole(text::of(trimmed));
  for (std::string line; std::getline(whole, line);)
    if (!line.empty()) lines_.push_back(line);
  for (size_t i = 0; i < std::min(lines_.size(), lbTextArea_.size()); ++i) lbTextArea_[i]->setText(lines_[i]);
  showLine(0);
}

bool StoryScriptManager::showLine(size_t line) {
  if (line >= std::min(lines_.size(), lbTextArea_.size()) || lines_[line] == " ") return false;
  lbTextArea_[line]->object().setActive(true);
  return true;
}

// The lines are typed one after another.
void StoryScriptManager::OnFinishTextArea(size_t next) {
  while (next < lines_.size() && !showLine(next)) ++next;
  if (next >= lines_.size()) isFinishText_ = true;
}

// --- its popup

class POPUP_common_popup_story_script : public PopupWith<StoryScriptArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    object().setLayer(object().layer(), true);  // in a match only the popup itself has been given one
    auto& script = object().getOrAdd<StoryScriptManager>();
    script._storyStr = arg().name;
    script._isSkip = arg().isSkip;
    script._isReplay = arg().isReplay;
    backButtonEvent_ = BackButtonController::Keep(*this, [this] {
      if (arg().isSkip) object().get<StoryScriptManager>()->OnButton_Skip();
    });
    SoundManager::Play({.soundName = "ExcludeAssetBundle/Sound/BGM_MainStory_1", .isBGM = true});
    SoundManager::Play({.soundName = "Sound/BGM_MainStory_2", .isBGM = true, .isNext = true});
    script.Show();
  }
};
const Popup<POPUP_common_popup_story_script> registered{"POPUP_common_popup_story_script"};

}  // namespace
