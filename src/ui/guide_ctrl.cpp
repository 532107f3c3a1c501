#include "ui/guide_ctrl.h"

#include "app/application.h"
#include "app/player_status.h"
#include "core/game_state.h"
#include "core/saved.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/log.h"
#include "engine/text_parts.h"
#include "text/format.h"
#include "ui/find.h"
#include "widgets/listener.h"

using engine::Object;
using engine::Ref;
using MOVE = UIDefine::DIRECT_MOVE_TYPE;

namespace {

const engine::ComponentClass<GuideCtrl> registered{"GuideCtrl"};

struct Guides {
  struct Entry {
    Ref<Object> screen;
    Ref<GuideCtrl> guide;
  };
  std::vector<Entry> guideCtrlDic;  // in the order they came
};

Saved<std::string> seen(const GuideCtrl::Content& content) { return Saved<std::string>(content.name); }

GuideCtrl::EGuide guideOf(int32_t directMove) {
  using enum GuideCtrl::EGuide;
  constexpr std::pair<int32_t, GuideCtrl::EGuide> guides[] = {{MOVE::CHARACTER_DRAW, GachaCharacter},
                                                              {MOVE::SKILLCARD_DRAW, GachaSkill},
                                                              {MOVE::GOODS_DRAW, GachaGoods},
                                                              {MOVE::GUILD_CREATE, GuildCreate},
                                                              {MOVE::GUILD_AGIT, GuildAgit}};
  for (const auto& [move, guide] : guides)
    if (move == directMove) return guide;
  return None;
}

// How well a guide answers a shortcut, 0: not at all. Hidden screens still exist, so the guide made for the
// shortcut counts even there, and any other one only on a visible screen.
int rankOf(const GuideCtrl& guide, bool isVisible, GuideCtrl::EGuide wanted) {
  const bool fits = guide.eGuide == wanted;
  if (fits && wanted != GuideCtrl::EGuide::None) return isVisible ? 4 : 3;
  if (!isVisible) return 0;
  return fits ? 2 : 1;
}

}  // namespace

bool GuideCtrl::Content::CanShow() const {
  if (!seen(*this).get().empty()) return false;
  for (const GUIDE_CTRL_INFO& row : tables().GuideCtrlInfoList)
    if (row.eContent == guideContent(name)) return row.Offon < 1;
  return true;
}

void GuideCtrl::Init(std::function<int32_t()> fitting, Object& screen, Object* guideButton) {
  func_ = std::move(fitting);
  if (guideButton != nullptr) {
    guideButton->setActive(!util::IsAppleReview());
    widget::Listener::of(*guideButton).click.set([this](Object&) { Show(true); }, this);
  }
  auto& guides = gameState<Guides>().guideCtrlDic;
  std::erase_if(guides, [](const Guides::Entry& entry) { return !entry.screen || !entry.guide; });
  if (std::ranges::count(guides, Ref<Object>(screen), &Guides::Entry::screen) == 0)
    guides.push_back({screen, this});
  for (Content& content : _contentList) {
    if (!content.targetGo) content.targetGo = object();
    if (guideContentName(guideContent(content.name)) != content.name)
      engine::logError("the guide of " + screen.name() + " has the unknown content " + content.name);
  }
  end();
}

void GuideCtrl::Show(bool force) {
  if (!func_ || IsGuideTutorialInProcess() || util::IsAppleReview()) return;
  const auto found = std::ranges::find(_contentList, guideContentName(func_()), &Content::name);
  if (found == _contentList.end() || (!force && !found->CanShow())) return;

  end();
  curContent_ = &*found;
  if (const auto touchArea = util::Find(*found->targetGo, "bg")) {
    touchArea->setActive(true);
    auto& listener = widget::Listener::of(*touchArea);
    listener.click.set([this](Object&) { Next(); }, this);
    backKey_ = BackButtonController::Keep(listener, [self = Ref<GuideCtrl>(this)] {
      if (self) self->Next();
    });
  }
  found->targetGo->setActive(true);
  found->index = 0;
  Next();
}

void GuideCtrl::Next() {
  if (curContent_ == nullptr || curContent_->index >= curContent_->stepList.size()) return end();
  hideSteps();
  seen(*curContent_).set(curContent_->name);
  showStep(curContent_->stepList[curContent_->index++], true);
}

void GuideCtrl::showStep(std::string_view paths, bool shown) const {
  for (const std::string_view path : engine::filledParts(paths, ","))
    if (const auto part = util::Find(object(), path)) part->setActive(shown);
}

void GuideCtrl::hideSteps() {
  for (const Content& content : _contentList)
    for (const std::string& step : content.stepList) showStep(step, false);
}

void GuideCtrl::end() {
  curContent_ = nullptr;
  BackButtonController::Remove(std::exchange(backKey_, {}));
  hideSteps();
  for (const Content& content : _contentList)
    if (content.targetGo) content.targetGo->setActive(false);
}

void GuideCtrl::update() {
  if (curContent_ == nullptr || !IsGuideTutorialInProcess()) return;
  seen(*curContent_).forget();  // it comes again at the next visit
  end();
}

void GuideCtrl::ShowGuide(int32_t directMove) {
  constexpr int32_t unguided[] = {MOVE::VEY_MALL, MOVE::SKILL_BOOK, MOVE::CHARACTER_BOOK, MOVE::GOODS_BOOK,
                                  MOVE::BANNER_MALL};
  if (std::ranges::count(unguided, directMove) != 0) return;
  const EGuide wanted = guideOf(directMove);
  Ref<GuideCtrl> best;
  int bestRank = 0;
  for (const auto& [screen, guide] : gameState<Guides>().guideCtrlDic) {
    if (!screen || !guide) continue;
    const int rank = rankOf(*guide, screen->activeInHierarchy(), wanted);
    if (rank <= bestRank) continue;
    best = guide;
    bestRank = rank;
  }
  if (best) best->Show(true);
}
