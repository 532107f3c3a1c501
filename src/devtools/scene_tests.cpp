#include "devtools/scene_tests.h"

#include "core/resource_manager.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/sprite_renderer.h"
#include "items/owned/play_boxes.h"
#include "match/team_colors.h"
#include "platform/sdk/json.h"
#include "text/string_manager.h"
#include "tutorial/shared/spot_light.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/root.h"

namespace devtools {

using engine::Input;
using engine::Key;
using engine::Object;
using engine::Ref;

namespace {

const engine::ComponentClass<AnimationTestCtrl> animationTest{"AnimationTestCtrl"};
const engine::ComponentClass<CharacterAniTest> characterTest{"CharacterAniTest"};
const engine::ComponentClass<CharacterTeamColorTest> colorTest{
    "CharacterTeamColorTest", {{"Refresh", &CharacterTeamColorTest::Refresh}}};
const engine::ComponentClass<TestF12> spotLightTest{"TestF12"};
const engine::ComponentClass<LocalizeTest> localizeTest{"LocalizeTest"};
const engine::ComponentClass<TestAd> adTest{"TestAd", {{"OnClick", &TestAd::OnClick}}};
const engine::ComponentClass<PlayBoxDataSo> playBoxData{"PlayBoxDataSo",
                                                        {{"LoadData", &PlayBoxDataSo::LoadData}}};

std::vector<std::string> clipsOf(const engine::ClipPlayer& player) {
  std::vector<std::string> names;
  for (const auto& state : player.states()) names.push_back(state->name);
  return names;
}

}  // namespace

// --- clips

void AnimationTestCtrl::fields(engine::FieldVisitor& f) {
  f("_wrapMode", _wrapMode);
  f("_index", index_);
  f("_currentAniName", currentAniName_);
}

void AnimationTestCtrl::created() {
  animation_ = object().inChildren<engine::ClipPlayer>(true);
  if (animation_) animationClipNameList_ = clipsOf(*animation_);
  index_ = 0;
  fieldsChanged();
}

void AnimationTestCtrl::fieldsChanged() {
  if (!animation_) return;
  for (const auto& state : animation_->states()) state->wrap = _wrapMode;
  PlayAni(index_);
}

void AnimationTestCtrl::update() {
  const auto count = static_cast<int>(animationClipNameList_.size());
  if (count == 0) return;
  const int step = Input::get().pressed(Key::right) - Input::get().pressed(Key::left);
  if (step == 0) return;
  index_ = (index_ + step + count) % count;
  PlayAni(index_);
}

void AnimationTestCtrl::PlayAni(int index) {
  if (index < 0 || index >= std::ssize(animationClipNameList_)) return engine::logError("No Ani");
  currentAniName_ = animationClipNameList_[index];
  engine::log("Play : " + currentAniName_);
  animation_->replay(currentAniName_);
}

void CharacterAniTest::fields(engine::FieldVisitor& f) {
  f("_char", _char);
  f("_animationList", _animationList);
  f("isAutoPlay", isAutoPlay);
}

void CharacterAniTest::started() {
  player_ = (_char ? *_char : object()).inChildren<engine::ClipPlayer>(true);
  if (player_ && _animationList.empty()) _animationList = clipsOf(*player_);
  if (!player_ || _animationList.empty()) return;
  if (isAutoPlay)
    start(PlayAni(), "PlayAni");
  else
    start(PlayAniNext(), "PlayAniNext");
}

engine::Routine CharacterAniTest::PlayAni() {
  for (curAnimIdx_ = 0; player_ && !_animationList.empty(); next()) {
    player_->stop();
    co_await player_->run(_animationList[curAnimIdx_]);
    co_await engine::nextFrame();  // also when there is no such clip
  }
}

engine::Routine CharacterAniTest::PlayAniNext() {
  player_->stop();
  co_await player_->run(_animationList[curAnimIdx_]);
}

void CharacterAniTest::update() {
  if (isAutoPlay || !player_ || _animationList.empty() || !Input::get().pressed(Key::space)) return;
  next();
  start(PlayAniNext(), "PlayAniNext");
}

// --- colours

void CharacterTeamColorTest::fields(engine::FieldVisitor& f) {
  f("test_characters", test_characters);
  f("test_3dcharacters", test_3dcharacters);
  f("is_team", is_team);
  f("isDarak", isDarak);
}

void CharacterTeamColorTest::fieldsChanged() {
  if (activeAndEnabled()) Refresh();
}

void CharacterTeamColorTest::clear() {
  for (const auto& copy : copies_)
    if (copy) copy->destroy();
  copies_.clear();
}

void CharacterTeamColorTest::Refresh() {
  const engine::Vec3 place = object().worldPosition();
  engine::log(text::format("({0}, {1}, {2})", place.x, place.y, place.z));
  clear();
  const auto copy = [this](const std::string& path, engine::Vec3 at) {
    const auto made = engine::assets::instantiate(path);
    if (made) {
      made->setWorldPosition(at);
      copies_.push_back(made);
    } else {
      engine::logWarning("there is no template " + path);
    }
    return made;
  };
  for (size_t i = 0; i < test_characters.size(); ++i)
    if (const auto made = copy(test_characters[i], place + engine::Vec3(static_cast<float>(i), 0, 0)))
      SetColor(*made, i);
  for (size_t i = 0; i < test_3dcharacters.size(); ++i) {
    const auto made = copy(test_3dcharacters[i], place + engine::Vec3(static_cast<float>(i + 1), -2, 0));
    if (!made) continue;
    for (const auto& part : made->allInChildren<Modify3DColor>(true))
      part->Apply(static_cast<int>(i), is_team);
    SetColor(*made, i);
  }
}

void CharacterTeamColorTest::SetColor(const Object& copy, size_t index) const {
  for (const auto& part : copy.allInChildren<ModifyColor>(true)) {
    const auto sprite = part->object().get<engine::SpriteRenderer>();
    const auto& colors = is_team ? part->_colors_Team : part->_colors;
    if (!sprite || index >= colors.size()) continue;
    const engine::Color color = colors[index];
    sprite->color = isDarak ? engine::Color{color.r / 2, color.g / 2, color.b / 2, 1} : color;
  }
}

// --- the spot light

void TestF12::fields(engine::FieldVisitor& f) {
  f("_target", _target);
  f("x", x);
  f("y", y);
  f("w", w);
  f("h", h);
}

void TestF12::started() {
  if (!_target) _target = object();
  const auto root = widget::Root::of(object());
  const auto light = root ? widget::addTemplate(root->object(), "Prefab/SpotLight") : nullptr;
  if (!light) return engine::logWarning("There is no screen for a spot light.");
  guiSpotLight_ = light->getOrAdd<GUISpotLight>();
  guiSpotLight_->Hide();
  place_ = widget::addChild(root->object(), "spot");
  place_->add<widget::Widget>().setSize(1, 1);
}

void TestF12::destroyed() {
  if (guiSpotLight_) guiSpotLight_->object().destroy();
  if (place_) place_->destroy();
}

void TestF12::update() {
  if (!_target || !guiSpotLight_) return;
  const Input& input = Input::get();
  constexpr auto circle = GUISpotLight::LIGHT_TYPE::CIRCLE;
  if (input.pressed(Key::f9)) guiSpotLight_->Hide();
  if (input.pressed(Key::f10)) {
    const engine::Vec2 screen = widget::Root::of(*place_)->size();
    place_->setPosition({x - screen.x / 2, y - screen.y / 2, 0});
    guiSpotLight_->Show(place_, circle, w, h);
  } else if (input.pressed(Key::f11)) {
    guiSpotLight_->Show(_target, circle);
  } else if (input.pressed(Key::f12)) {
    guiSpotLight_->Show(_target, circle, w, h);
  }
}

// --- texts, a platform's answer, play boxes

void LocalizeTest::started() {
  using Type = ResourceManager::LANGUAGE_TYPE;
  if (_languageType == Type::LT_ENGLISH)
    StringManager::Instance().LoadData("en");
  else if (_languageType >= Type::LT_KOREAN && _languageType <= Type::LT_CHINESE)
    StringManager::Instance().LoadData("kr");
}

void TestAd::started() {
  const auto told = Tessly::Json::parse(
      R"({"status":1,"event_key":"OnDuplicateAccount","result":{"data":{"user_key":"1","account_id":""}}})");
  const std::string text = "Account(" + told["result"]["data"]["account_id"].text() + ")";
  if (const auto label = object().inChildren<widget::Label>(true)) label->setText(text);
  engine::log("Test : " + text);
}

void TestAd::OnClick() { engine::log("Click Ad"); }

void PlayBoxDataSo::LoadData() {
  const OwnedPlayBoxes& owned = playBoxes();
  prePlayBoxList_ = owned._prePlayBoxList;
  playBoxList_ = owned._playBoxList;
  playBoxKeyDic_.clear();
  for (const auto& [type, keys] : owned._playBoxKeyDic) playBoxKeyDic_.push_back(keys);
  playBoxConfigList_ = tables().playBoxConfigDic;
  playBoxInfoList_ = tables().playBoxInfoList;
  playBoxKeyPriceInfoList_ = tables().playBoxKeyPriceInfoList;
}

Lines PlayBoxDataSo::lines() {
  Lines lines;
  const auto add = [&](const char* list, const auto& records) {
    for (size_t i = 0; i < records.size(); ++i)
      for (std::string& line : recordLines(records[i], list + ('[' + std::to_string(i) + "].")))
        lines.push_back(std::move(line));
  };
  const auto ownRecords = [](const std::vector<PlayBox>& boxes) {
    std::vector<USER_ITEM_PLAYBOX> records;
    for (const PlayBox& box : boxes) records.push_back(box.userItemPlayBox);
    return records;
  };
  add("_prePlayBoxList", ownRecords(prePlayBoxList_));
  add("_playBoxList", ownRecords(playBoxList_));
  add("_playBoxKeyDic", playBoxKeyDic_);
  for (size_t key = 0; key < playBoxConfigList_.size(); ++key)
    lines.push_back(text::format("playBoxConfigList.{0}:{1}", key, playBoxConfigList_[key]));
  add("playBoxInfoList", playBoxInfoList_);
  add("playBoxKeyPriceInfoList", playBoxKeyPriceInfoList_);
  return lines;
}

}  // namespace devtools
