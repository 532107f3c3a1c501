/*
 * Takes a picture of the screen, shows it in a popup and, once the player agrees, saves it, shares
 * it and asks for the reward. Share() stores the kind of reward and the indicator in
 * ShareController; the popup's button calls SendShare(), whose routine uses them after the file
 * has been handed over. begin() refuses a new share while either routine runs, since it would
 * overwrite those values. The charge times in holdings() decide both whether a claim is sent and
 * whether ShareReward shows its indicator.
 */
#include "platform/front/share.h"

#include <ctime>

#include "app/holdings.h"
#include "app/player_status.h"
#include "app/user_charges.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/define_types.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "engine/background.h"
#include "engine/files.h"
#include "net/messages/friends.h"
#include "net/messages/shop.h"
#include "platform/front/platform_object.h"
#include "platform/sdk/android_system.h"
#include "session/keep_alive.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/texture.h"

using engine::Object;
using engine::Ref;
using REWARD = SNS_REWARD_TYPE;

namespace {

const engine::ComponentClass<ShareController> controller{"ShareController"};
const engine::ComponentClass<ShareReward> indicator{"ShareReward"};

bool rewardHasToWait(int32_t type) {
  const USER_CHARGE_INFO& next = holdings().userChargeInfo;
  // The times stand in the order of SNS_REWARD_TYPE, which is used as the index. A type outside
  // the array, such as SNS_REWARD_TYPE_END, does not have to wait, and a reward is due from the
  // very moment of its time.
  const int64_t times[] = {next.limitchargetime_sns_skill, next.limitchargetime_sns_result,
                           next.limitchargetime_sns_rank, next.limitchargetime_sns_character,
                           next.limitchargetime_sns_goods};
  return type >= 0 && type < std::ssize(times) && now() < times[type];
}

// Sharing before the next reward is due earns nothing.
engine::Routine claim(int32_t type) {
  // Decided before the request, because the answer may bring the next charge time and make the
  // reward just earned look as if it had to wait. A character's claim is sent even when it is not
  // due, and then shows no toast.
  const bool isDue = tables().GetSnsRewardInfo(type) && !rewardHasToWait(type);
  const auto sent = NetworkProcess::Send_CG_USE_SNS_REWARD(type);
  if (co_await reply<P_GC_USE_SNS_REWARD>(sent) && isDue) PopupManager::ShowToastID("AD_reward_alert_desc");
}

std::string pictureName() {
  // The name is exact to the second, with 14:07:09 ending it in "-140709.png". Two pictures within
  // one second would get the same name.
  const CalendarTime now = TimeManager::ToLocalTime(std::time(nullptr));
  char name[80];
  std::snprintf(name, sizeof name, "%04d-%02d-%02d-%02d%02d%02d.png", now.year, now.month, now.day, now.hour,
                now.minute, now.second);
  return name;
}

struct ScreenshotArg {
  engine::TexturePtr picture;
  std::string title = {};  // empty: the template's
};

class POPUP_common_popup_screenshot : public PopupWith<ScreenshotArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(
        [this] {
          MLog::Log("OnButton_btn_close");
          Close();
        },
        "Anchor/btn_close");
    ok_->clicked.set([this] {
      // The picture is taken out of the argument, so a second click before the popup is gone
      // passes null, which SendShare ignores.
      ShareController::instance().SendShare(std::exchange(arg().picture, {}));
      Close();
    });
    if (!arg().title.empty()) uiLabelTitle_->setText(arg().title);
    // The height is fixed and the width follows the picture's proportions: 1280 by 720 becomes 551
    // by 310. Multiplying before dividing keeps the integer result close, and the test for a
    // height above 0 prevents a division by zero.
    if (const engine::TexturePtr& picture = arg().picture; picture && picture->height() > 0) {
      constexpr int height = 310;
      uiTexture_->setTexture(picture);
      uiTexture_->setSize(height * picture->width() / picture->height(), height);
    }
  }

 private:
  Bound<widget::Texture> uiTexture_{this, "Anchor/Texture"};
  Bound<widget::Label> uiLabelTitle_{this, "Anchor/title_Bg/label"};
  Bound<widget::Button> ok_{this, "Anchor/btn_ok"};
};
const Popup<POPUP_common_popup_screenshot> popup{"POPUP_common_popup_screenshot"};

}  // namespace

net::Sent NetworkProcess::Send_CG_USE_SNS_REWARD(int32_t type) {
  const bool isLeftToServer = type == REWARD::SNS_REWARD_CHARACTER;
  if (!isLeftToServer && rewardHasToWait(type)) return {};
  return net::send(P_CG_USE_SNS_REWARD{.snsRewardType = type});
}

net::Sent NetworkProcess::Send_CG_FREE_CHARGE() { return net::send(P_CG_USE_FREE_CHARGE()); }

engine::TexturePtr ScreenCapture::Capture() { return engine::Texture::make(engine::Screen::capture()); }

engine::TexturePtr ScreenCapture::Capture(engine::Rect source, int destX, int destY) {
  const engine::Picture screen = engine::Screen::capture();
  const int width = int(std::nearbyint(source.width)), height = int(std::nearbyint(source.height));
  // `source` counts from the bottom but the picture's rows from the top. On a screen 720 high, a y
  // of 100 and a height of 200 start at row 420.
  const engine::Picture part =
      screen.part(int(source.x), screen.height - int(source.y) - height, width, height);
  // Starts destX columns before the cut-out and ends destY rows below it, so the cut-out lies that
  // far from the left and bottom edges. A width of 200 with a destX of 10 gives a picture 210
  // wide.
  return engine::Texture::make(part.part(-destX, 0, destX + width, destY + height));
}

// --- sharing

ShareController& ShareController::instance() {
  return platformController<ShareController>("ShareController");
}

void ShareController::Share(Ref<Object> logo, int32_t rewardType, Ref<Object> indicator) {
  begin(logo, ShareType::SNS, rewardType, indicator);
}

void ShareController::Share(Ref<Object> logo, ShareType srType, Ref<Object> indicator) {
  begin(logo, srType, REWARD::SNS_REWARD_TYPE_END, indicator);
}

void ShareController::begin(Ref<Object> logo, ShareType kind, int32_t rewardType, Ref<Object> indicator) {
  // A call during a running share is dropped, not queued, because the running routines still need
  // rewardType_, shareType_ and goPopup_.
  if (Processing() || !saving_.done()) return;
  goPopup_ = indicator;
  rewardType_ = rewardType;
  shareType_ = kind;
  taking_ = start(ShareScreenshot(logo));
}

engine::Routine ShareController::ShareScreenshot(Ref<Object> logo) {
  if (logo) logo->setActive(true);
  // The logo has to be drawn before it can be in the picture, and the capture needs a finished
  // frame. The popup comes after the capture, so it is not in the picture.
  co_await engine::nextFrame();
  co_await engine::endOfFrame();
  const ScreenshotArg shot{ScreenCapture::Capture(), title()};
  co_await engine::nextFrame();
  PopupManager::ShowPopupEx({.popupType = PopupType::SCREENSHOT, .arg = shot});
  // Processing() stays true during this second, so no new share can begin before the logo is
  // hidden again.
  co_await engine::seconds(1);
  if (logo) logo->setActive(false);
}

std::string ShareController::title() const {
  constexpr const char* keys[] = {"s2348", "s2349", "s2828", "s2826", "s2827"};  // by SNS_REWARD_TYPE
  if (shareType_ == ShareType::END) return {};
  if (shareType_ == ShareType::VEY) return text::of("FreeVEY_Share");
  // A type without a key of its own, such as SNS_REWARD_TYPE_END, gets the general title "s2358".
  return text::of(rewardType_ >= 0 && rewardType_ < std::ssize(keys) ? keys[rewardType_] : "s2358");
}

void shareScreen() { ShareController::instance().Share({}, ShareController::ShareType::END, {}); }

void ShareController::SendShare(const engine::TexturePtr& tx) {
  if (!tx) return;
  NetworkProcess::Send_CG_DELAYED_PINGPONG();
  saving_ = start(SaveAndShare(tx->picture()));
}

engine::Routine ShareController::SaveAndShare(engine::Picture picture) {
  // Encoding runs beside the main thread so that frames go on meanwhile. The picture is moved into
  // the task, which then owns what it works on.
  const auto png = co_await engine::beside([picture = std::move(picture)] { return picture.encodePng(); });
  const std::string path = engine::files::persistentData() + "/" + pictureName();
  // Without a file there is nothing to share, so the routine ends before the reward is requested
  // and the indicator stays as it is.
  if (std::string problem; !engine::files::write(path, png, &problem)) {
    MLog::LogWarning("The picture was not saved: " + problem);
    co_return PopupManager::ShowToastID("share_not_saved");
  }
  const bool isTaken = shareFile(path, text::of("share_title") + "\n" + text::of("share_desc") + "\n" +
                                           tables().GetUrl(Define::eURL_TYPE::BRAND_PAGE));
  MLog::Log(std::string("Share result: ") + (isTaken ? "Shared" : "NotShared"));
  RequestReward();  // whatever the player does with the picture
  // The indicator goes off at once, without waiting for the server's answer. Emptying goPopup_
  // keeps a later share from switching off an old one.
  if (const Ref<Object> shown = std::exchange(goPopup_, {}))
    if (const auto reward = shown->get<ShareReward>()) reward->SetOnOff(false);
}

void ShareController::RequestReward() {
  // Resetting rewardType_ while starting the claim lets one share claim once. The claim runs as a
  // routine of its own, so saving does not wait for the reply. A free charge is requested only if
  // at least one is left, and ShareType::END asks for nothing.
  if (shareType_ == ShareType::SNS)
    start(claim(std::exchange(rewardType_, REWARD::SNS_REWARD_TYPE_END)));
  else if (shareType_ == ShareType::VEY && GetFreeChargeCount() >= 1)
    NetworkProcess::Send_CG_FREE_CHARGE();
}

// --- the indicator

void ShareReward::fields(engine::FieldVisitor& f) { f("sns_type", sns_type); }

void ShareReward::created() {
  uiSpriteBG_ = object().find("bg");
  // The first active of the two kinds supplies both label and icon. If neither is active they stay
  // empty, and SetOnOff switches the background alone.
  for (const char* kind : {"reward_dia", "reward_gp"}) {
    const Ref<Object> reward = object().find(kind);
    if (!reward || !reward->active()) continue;
    uiLabel_ = reward->find("Label");
    uiTexture_ = reward->find("ico");
    break;
  }
}

// Not only once: the screen is kept, and the reward can be earned again after some time.
void ShareReward::enabled() {
  const SNS_REWARD_INFO* row = tables().GetSnsRewardInfo(sns_type);
  // The label is filled in below even when the indicator is off; a reward value of 5 reads "+5".
  SetOnOff(row && !util::IsReview() && !rewardHasToWait(sns_type));
  if (!row) return;
  if (const auto label = uiLabel_ ? uiLabel_->get<widget::Label>() : nullptr)
    label->setText(text::format("+{0}", row->rewardItemInfo.reward_iteminfo_value));
}

void ShareReward::SetOnOff(bool on) {
  for (const Ref<Object>& part : {uiSpriteBG_, uiTexture_, uiLabel_})
    if (part) part->setActive(on);
}
