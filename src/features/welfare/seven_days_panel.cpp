/*
 * Shows the gifts of the first login days and claims the selected one. A tap or an update of the
 * model leads to selectDays(), which sets selectedDay_, fills the reward cells and sets the
 * button's state. claim() sends that day, and refreshDays() redraws the page when the model
 * reports a change.
 */
#include "features/welfare/seven_days_panel.h"

#include <algorithm>

#include "core/events/guide.h"
#include "core/events/welfare.h"
#include "core/texts.h"
#include "data/model/welfare/welfare_info.h"
#include "data/static/welfare/welfare_template.h"
#include "engine/base/find.h"
#include "ui/kit/rewards/claim.h"

namespace {
constexpr int DAY_GIFT_CELL_COUNT = 6, DAY_GIFT_EFFECT = 79, FIRST_HIGHLIGHT_DAY = 3, ADVERTISED_COPPER = 20000;
}

SevenDaysPanel::SevenDaysPanel() : PopUp("sevenDaysPanel") {
  showArt("bg", "outPic/sevenDays.png");
  showArt("ImageView_893503", "outPic/select_icon.png");
  set("getBtn", texts("WelfareVipItemView.text2"));
  set("fightNum", ADVERTISED_COPPER);
  for (int slotNumber = 1; slotNumber <= WelfareInfo::LOGIN_DAYS; ++slotNumber)
    onTap(formatText("showItem%s", slotNumber), [this, slotNumber] {
      // Remembered so that a later refresh keeps the player's choice instead of jumping back to
      // today's gift.
      tappedSlotNumber_ = slotNumber;
      selectDays(slotNumber);
    });
  onTap("getBtn", [this] { claim(); });
  bus().addEventListener(GlobalEventType::newly_welfareLoginAccept, &SevenDaysPanel::claim, this);
  models::welfareInfo->addEventListener(GlobalEventType::playerInfo_loginUpdate, &SevenDaysPanel::refreshDays, this);
  // Draws what the model already holds; the request after it brings newer data, which
  // refreshDays() shows through the listener.
  refreshDays();
  CommonMessageAdder::getDayAwardInfo();
}

void SevenDaysPanel::refreshDays() {
  auto& info = *models::welfareInfo;
  // Up to login day 3 the page advertises the gift of day 3, then that of the last day.
  bool isEarly = info.loginDays <= FIRST_HIGHLIGHT_DAY;
  set("totalloginDays", info.loginDays);
  set("loginDays", isEarly ? FIRST_HIGHLIGHT_DAY : WelfareInfo::LOGIN_DAYS);
  showArt("showItems", isEarly ? "outPic/item_3.png" : "outPic/item_7.png");
  for (int day = 1; day <= WelfareInfo::LOGIN_DAYS; ++day) show(formatText("hasGotItem%s", day), info.loginAwardDays.contains(day));
  // Without a tap, the current day is selected within the slots: 0 login days select slot 1, and
  // 10 select slot 7.
  selectDays(tappedSlotNumber_ > 0 ? tappedSlotNumber_ : std::clamp(info.loginDays, 1, WelfareInfo::LOGIN_DAYS));
}

void SevenDaysPanel::selectDays(int slotNumber) {
  auto& info = *models::welfareInfo;
  // Takes the row by its position, so the day to claim comes from the row and may differ from the
  // slot number. Without a row, the cells are empty and the gift is not claimable.
  auto* gift = findNth(allTemplates::dayAwardTemplateList->getTemplates(), slotNumber);
  selectedDay_ = gift ? gift->day : slotNumber;
  auto& slotWidget = at<Widget>(formatText("showItem%s", slotNumber));
  // Finds the slot's centre whatever its anchor: x 100, anchor 0 and width 80 give 140.
  at<Widget>("ImageView_893503").x(slotWidget.position().x + (0.5f - slotWidget.anchor().x) * slotWidget.size().w);
  fillCells(*this, "award", DAY_GIFT_CELL_COUNT, gift ? Rewards(gift->awardList) : Rewards());
  showClaim(*this, "getBtn", "hasGot", claimState(gift && selectedDay_ <= info.loginDays, info.loginAwardDays.contains(selectedDay_)),
            DAY_GIFT_EFFECT);
}

void SevenDaysPanel::claim() { WelfareMessageSender::gainDayAward(selectedDay_); }
