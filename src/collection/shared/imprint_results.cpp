// How an attempt has gone. The reply does not say it, so the item's imprint before and after tells.
#include "collection/shared/imprint_args.h"
#include "core/sound_manager.h"
#include "engine/clip.h"
#include "items/cards/large_card.h"
#include "items/goods_rows/small_goods.h"
#include "items/imprint_info.h"
#include "items/owned/inventory.h"
#include "ui/kit.h"

namespace {

using widget::Label, widget::Texture;

// Decides the outcome once, fills the matching half of the window and plays its clip. Subclasses
// say what counts as success and fill in their own texts.
class ImprintResult : public PopupWith<ImprintResultArg> {
 public:
  explicit ImprintResult(const imprint::Kind& kind) : kind_(kind) {}

  void OnInitialized() final {
    POPUP_Base::OnInitialized();
    InitBack([this] {
      // The back action obeys the close button: while that is hidden, neither closes the popup.
      if (close_->active()) Accept();
    });
    const bool isSuccess = IsSuccess();
    success_->setActive(isSuccess);
    fail_->setActive(!isSuccess);
    if (isSuccess)
      showItem();
    else
      Refresh_Fail();
    // Refresh_Success() also fills the texts, and it runs only after a success.
    anchor_->get<engine::ClipPlayer>()->play(isSuccess ? Refresh_Success() : "fail");
    SoundManager::PlayEffect(isSuccess ? "FX_Upgrade_Success" : "FX_Upgrade_Fail");
    start(enableClose());
  }

 protected:
  virtual bool IsSuccess() = 0;
  virtual const char* Refresh_Success() = 0;  // answers the clip to play
  const P_GC_IMPRINT_BASE& told() { return arg().recvPacket; }
  const imprint::Kind& kind_;

 private:
  // The item is looked up in the inventory and not taken from the reply. If it is not there, its
  // place stays as it was.
  void showItem() {
    if (kind_.type == ImprintType::Goods) {
      if (const auto goods = inventory().GetGoods(told().userItemSeq))
        ITEM_goods_small_list::at(*item_).OnInitialized(goods);
    } else if (const auto card = inventory().GetSkillCard(told().userItemSeq)) {
      ITEM_skillcard_large_list_new::at(*item_).Initialize(card);
    }
  }
  void Refresh_Fail() {
    const int64_t returned = told().returnUserItemAssistanceCount;
    consolation_->setPath(kind_.assistanceIcon());
    consolationText_->setText(text::of("imprint_fail_returned", returned));
  }
  // Keeps the popup open for two seconds, so that a hasty tap does not skip the outcome.
  engine::Routine enableClose() {
    constexpr float enableCloseTime = 2;
    close_->setActive(false);
    co_await engine::seconds(enableCloseTime);
    close_->setActive(true);
  }

  items::Part anchor_{this, "Anchor"}, success_{this, "Anchor/success"}, fail_{this, "Anchor/fail"},
      item_{this, "Anchor/success/item/PI_ITEM"}, close_{this, "btn_close"};
  Bound<Texture> consolation_{this, "Anchor/fail/goods/icon"};
  Bound<Label> consolationText_{this, "Anchor/fail/goods/Label_title"};
};

class SetResult : public ImprintResult {
 public:
  using ImprintResult::ImprintResult;

 private:
  bool IsSuccess() override {
    // The earlier imprint goes in because the reply's own fields do not tell whether the attempt
    // changed it.
    return told().GetResult(arg().before.imprintID) == P_GC_IMPRINT_BASE::EResult::Success;
  }
  const char* Refresh_Success() override {
    imprint_->preview(imprintMaterial(told().imprintID), told().imprintLevel);
    return "success";
  }

  Bound<GoodsImprintInfo> imprint_{this, "Anchor/success/info"};
};

class RaiseResult : public ImprintResult {
 public:
  using ImprintResult::ImprintResult;

 private:
  // The level alone decides: 3 before and 3 after is a failure, 3 before and 5 after a success.
  bool IsSuccess() override { return told().imprintLevel != arg().before.imprintLevel; }
  const char* Refresh_Success() override {
    const int32_t from = arg().before.imprintLevel, to = told().imprintLevel;
    // One record serves both columns, since raising keeps the imprint and changes only its level.
    // Without a record both ability values are 0.
    const IMPRINT_MATERIAL_INFO* material = imprintMaterial(arg().before.imprintID);
    const int64_t returned = told().returnUserItemAssistanceCount;
    showRise(0, from, to);
    showRise(1, material ? material->GetAllAbilityValue(from) : 0,
             material ? material->GetAllAbilityValue(to) : 0);
    title_->setText(text::of("imprint_raised", int64_t{to} - from));
    returnedIcon_->setPath(kind_.assistanceIcon());
    returnedCount_->setText(text::of("imprint_returned", returned));
    // The longer clip is chosen only when some assistance has come back.
    return returned > 0 ? "success_return" : "success";
  }
  // The minus sign comes with the number itself, so only the plus is added: 3 to 5 gives +2, 5 to
  // 3 gives -2, and no change gives +0.
  void showRise(size_t line, int64_t from, int64_t to) {
    before_[line]->setText(std::to_string(from));
    after_[line]->setText(std::to_string(to));
    gained_[line]->setText(text::format(to < from ? "{0}" : "+{0}", to - from));
  }

  BoundList<Label> before_{this, "Anchor/success/info/info_{1..2}/lv"},
      after_{this, "Anchor/success/info/info_{1..2}/up_lv"},
      gained_{this, "Anchor/success/info/info_{1..2}/plus"};
  Bound<Label> title_{this, "Anchor/success/title/label"},
      returnedCount_{this, "Anchor/success/materialGroup/amountLabel"};
  Bound<Texture> returnedIcon_{this, "Anchor/success/materialGroup/iconPos"};
};

// Fixes the kind at compile time and so gives each result a constructor without arguments. The
// same two classes can then serve goods and cards, each under its own popup name.
template <class Result, const imprint::Kind& kind>
struct ResultFor : Result {
  ResultFor() : Result(kind) {}
};
const Popup<ResultFor<SetResult, imprint::ofGoods>> goodsSet{"POPUP_goods_popup_imprint"};
const Popup<ResultFor<RaiseResult, imprint::ofGoods>> goodsRaised{"POPUP_goods_popup_imprint_upgrade"};
const Popup<ResultFor<SetResult, imprint::ofCards>> cardSet{"POPUP_skill_popup_imprint"};
const Popup<ResultFor<RaiseResult, imprint::ofCards>> cardRaised{"POPUP_skill_popup_imprint_upgrade"};

}  // namespace
