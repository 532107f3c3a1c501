#include "tuning/research/gui_research.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "data/records/define.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "items/corner_widgets.h"
#include "items/owned/research_marks.h"
#include "net/messages/errors.h"
#include "net/messages/research.h"
#include "platform/front/share.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/presentation.h"
#include "ui/questions.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/template_class.h"
#include "widgets/grid.h"

using Kind = Define::NOTE_TYPE;
using Move = UIDefine::DIRECT_MOVE_TYPE;

namespace {

const TemplateClass<GUIresearch> screen{"GUIresearch", "RESEARCH_UI_ROOT"};
const engine::ComponentClass<ResearchItem> note{"ResearchItem"};
constexpr const char* changeClip = "RESEARCH_UI_ROOT_change";

void turnTo(int32_t noteType) { onScreen(&GUIresearch::OnButton_btn_select_tab_byNoteType, noteType); }
const Shortcut shortcuts[] = {
    {Move::RESEARCH_CHARACTER, {.arrive = [] { turnTo(Kind::CHARACTER); }}},
    {Move::RESEARCH_DICE, {.arrive = [] { turnTo(Kind::DICE); }}},
    {Move::RESEARCH_GOODS, {.arrive = [] { turnTo(Kind::GOODS); }}},
    {Move::RESEARCH_SKILLCARD, {.arrive = [] { turnTo(Kind::SKILLCARD); }}},
    {Move::RESEARCH_GUILD, {.arrive = [] { turnTo(Kind::GUILD); }}},
};

struct ResearchSceneMessage : SceneMessageEx {
  void Initialize() override {
    SceneMessageEx::Initialize();
    if (ProcessTutorial("tutorial_research")) return;
    DirectMoveManager& moves = DirectMoveManager::Instance();
    if (moves.HasWork()) moves.DoWork();
  }
};
const Scene<ResearchSceneMessage> scene{
    SCENE::SCENE_RESEARCH, "GUIresearch", "Prefab/GUI/Research/RESEARCH_UI_ROOT", {.tutorials = true}};

bool isUsable(int32_t noteType) { return noteType != Kind::GUILD || guild().IsGuildMatchTime(); }

}  // namespace

// --- a visit

void GUIresearch::Initialize() {
  UIRootEx::Initialize();
  InitBack([] { global().ChangeScene(SCENE::SCENE_LOBBY); });
  bindButtons();
  bindCapsules();
  hearServer();
  corner_->getOrAdd<UICaptureOrGuideButton>().Initialize();
  corner_->getOrAdd<UICaptureOrGuideButton>().OnCaptureClick = shareScreen;
  guideCtrl_->Init([this] { return guideContent(); }, object(), guideButton_.get());

  dicResearchNote_ = research::openChapters();
  currentChapterId_ = currentBtnType_ = -1;
  isReqGuildChapterReward_ = isWaitPacket_ = false;
  isEnableUseCapsule_ = true;
  held_.reset();
  tooltip_->setActive(false);
  goEffRewardSkip_->setActive(false);
  tabChange_ = start(SetTab(Kind::CHARACTER));
  start(CoUseCapsuleContinuous());
}

void GUIresearch::bindButtons() {
  for (int32_t kind = 0; kind < research::kindsWithTab; ++kind)
    tabBtns_[kind].Init(tabs_[kind].get(), [this, kind] { OnButton_btn_select_tab_byNoteType(kind); }, this);
  items::onTap(*howTo_, *this, [this] {
    open({.popupType =
              currentBtnType_ == Kind::GUILD ? PopupType::RESEARCH_GUILD_GUIDE : PopupType::RESEARCH_GUIDE});
  });
  items::onTap(*bag_, *this, [this] { open({.popupType = PopupType::RESEARCH_CAPSULE_BAG}); });
  items::onTap(*abilities_, *this, [this] { openAbilities(); });
  items::onTap(*tooltipButton_, *this, [this] { toggleTooltip(); });
  rows_.tapped = [this](const ChapterRow& row) { SelectChapterList(row.chapter->_chapterId, true); };
}

void GUIresearch::hearServer() {
  on<P_GC_USER_RESEARCH_NOTE>(*this, [this](const P_GC_USER_RESEARCH_NOTE&) {
    if (!isReqGuildChapterReward_) Refresh();
  });
  on<P_GC_GET_REWARD_RESEARCH>(*this, [this](const P_GC_GET_REWARD_RESEARCH& reply) {
    if (research::isGuildChapter(reply.chapter_id) && reply.idx == 0)
      PopupManager::ShowToastID("refresh_guild_note");
    Refresh();
  });
  on<P_GC_SELL_CAPSULE>(*this, [this](const P_GC_SELL_CAPSULE&) { Refresh(); });
  on<P_GC_USE_CAPSULE>(*this, [this](const P_GC_USE_CAPSULE& reply) { capsuleUsed(reply.user_note_info); });
  on<P_GC_ERROR>(*this, [this](const P_GC_ERROR&) { isReqGuildChapterReward_ = false; });
  listen(engine::changesOf([] { return isUsable(Kind::GUILD); }), &GUIresearch::RefreshTabNewMark);
}

bool GUIresearch::OnBackKey() {
  if (!goEffRewardSkip_->active()) return false;
  skipDraw();
  return true;
}

const research::Chapters& GUIresearch::shownChapters() const {
  static const research::Chapters none;
  const auto found = dicResearchNote_.find(currentBtnType_);
  return found == dicResearchNote_.end() ? none : found->second;
}

// --- tabs

void GUIresearch::OnButton_btn_select_tab_byNoteType(int32_t noteType) {
  tabChange_.end();
  tabChange_ = start(SetTab(noteType));
}

engine::Routine GUIresearch::SetTab(int32_t noteType) {
  isReqGuildChapterReward_ = false;
  if (noteType == Kind::GUILD && refused(research::whyNoGuildResearch())) co_return;
  guideBtnType_ = noteType;
  const bool isGuild = noteType == Kind::GUILD;
  goGuildCapsule_.button->setActive(isGuild);
  goChapterCapsule_.button->setActive(!isGuild);
  goCommonCapsule_.button->setActive(!isGuild);
  if (noteType == currentBtnType_) co_return;

  tooltip_->setActive(false);
  endChange();
  if (currentBtnType_ != -1) co_await playHeld(object(), changeClip);
  if (draw_.running()) skipDraw();
  currentBtnType_ = noteType;
  isAsked_ = false;
  for (int32_t kind = 0; kind < research::kindsWithTab; ++kind) tabBtns_[kind].SetOn(kind == noteType);
  RefreshChapter(true);
  RefreshTabNewMark();
  guideCtrl_->Show(false);
}

// The chapters before the first one that has something for the player also lose their dots in the lobby.
void GUIresearch::RefreshTabNewMark() {
  for (const auto& [kind, chapters] : dicResearchNote_) {
    bool isNew = false;
    for (const research::ChapterPtr& chapter : chapters) {
      isNew = chapter->_isExistReward || research::IsResearchNoteRedDot(chapter->_chapterId, 0);
      if (isNew) break;
      research::UpdateResearchNoteRedDot(chapter->_chapterId);
    }
    tabBtns_[kind].SetNew(isNew && isUsable(kind));
  }
}

int32_t GUIresearch::guideContent() const {
  constexpr int32_t guides[] = {EContent::ResearchCharacter, EContent::ResearchDice, EContent::ResearchGoods,
                                EContent::ResearchSkillCard, EContent::ResearchGuild};
  return guideBtnType_ < 0 ? int32_t(EContent::None) : guides[guideBtnType_];
}

void GUIresearch::toggleTooltip() {
  constexpr const char* texts[] = {"char_lab_tip_desc", "dice_lab_tip_desc", "goods_lab_tip_desc",
                                   "skill_lab_tip_desc", "guild_lab_tip_desc"};
  tooltip_->setActive(!tooltip_->active());
  tooltipText_->setText(currentBtnType_ < 0 ? "" : text::of(texts[currentBtnType_]));
}

void GUIresearch::openAbilities() {
  if (research::notesWithAbility().empty())
    PopupManager::ShowToastID("do_not_exist_ability");
  else
    open({.popupType = PopupType::RESEARCH_ITEM_ABILITY});
}

// --- chapters

void GUIresearch::Refresh() {
  if (currentBtnType_ == -1) return engine::log("[Refresh] _currentNote == null");
  for (const auto& [kind, chapters] : dicResearchNote_)
    for (const research::ChapterPtr& chapter : chapters) chapter->refresh();
  RefreshChapter(false);
  RefreshTabNewMark();
  corner_->getOrAdd<UICaptureOrGuideButton>().UpdateContents();
}

void GUIresearch::RefreshChapter(bool updateCurrentChapterId) {
  const auto found = dicResearchNote_.find(currentBtnType_);
  list_->setActive(!isGrouped());
  groups_->setActive(isGrouped());
  content_->setActive(found != dicResearchNote_.end());
  if (found == dicResearchNote_.end()) {
    list_->setActive(true);
    goChapterLock_->setActive(false);
    return rows_.set({});
  }

  if (isGrouped())
    showGroups(found->second, updateCurrentChapterId);
  else
    showRows(found->second, updateCurrentChapterId);
  SelectChapter(false);
}

void GUIresearch::showGroups(const research::Chapters& chapters, bool fromStart) {
  auto& groups = object().getOrAdd<ResearchGroupController>();
  if (fromStart) {
    groups.Initialize(currentBtnType_, *table_, chapters);
    currentChapterId_ = groups.GetCurrentChapterId();
  }
  groups.GetCurrentChapter()->_isNew = true;
  if (fromStart)
    groups.CreateChapter({.select = [this](int32_t id) { SelectChapterList(id, true); },
                          .current = [this] { return currentChapterId_; }});
  else
    groups.RefreshChapters();
}

void GUIresearch::showRows(research::Chapters& chapters, bool fromStart) {
  research::SortChapterList(chapters);
  if (fromStart) currentChapterId_ = chapters.front()->_chapterId;
  std::vector<ChapterRow> rows;
  for (const research::ChapterPtr& chapter : chapters)
    rows.push_back({chapter, chapter->_chapterId == currentChapterId_});
  if (fromStart)
    rows_.set(std::move(rows));
  else
    rows_.update(std::move(rows));
}

void GUIresearch::SelectChapterList(int32_t chapterId, bool isPlayRefreshAni) {
  currentChapterId_ = chapterId;
  SelectChapter(isPlayRefreshAni);
}

void GUIresearch::SelectChapter(bool isPlayRefreshAni) {
  isReqGuildChapterReward_ = false;
  if (isGrouped())
    research::markSelected(*groups_, currentChapterId_);
  else
    research::markSelected(rows_, currentChapterId_);
  fill_.end();
  endChange();
  if (const research::ChapterPtr chapter = current())
    fill_ = start(CoSetChapterContents(chapter, isPlayRefreshAni));
  RefreshTabNewMark();
}

void GUIresearch::endChange() {
  const auto clips = object().get<engine::ClipPlayer>();
  if (!clips || !clips->playing(changeClip)) return;
  clips->stop(changeClip);
  clips->sample(changeClip, clips->state(changeClip)->length());
}
