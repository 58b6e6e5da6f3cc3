#include "features/welfare/seven_days_panel.h"

#include <algorithm>

#include "core/events/guide.h"
#include "core/events/welfare.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/welfare/welfare_info.h"
#include "data/static/welfare/welfare_template.h"
#include "ui/kit/shared/claim.h"

namespace {
constexpr int DAY_GIFT_CELLS = 6, DAY_GIFT_GLOW = 79, FIRST_HIGHLIGHT = 3, ADVERTISED_COPPER = 20000;
}

SevenDaysPanel::SevenDaysPanel() : PopUp("sevenDaysPanel") {
  picture("bg", paths::getUISource("outPic/sevenDays.png"));
  picture("ImageView_893503", paths::getUISource("outPic/select_icon.png"));
  set("getBtn", texts("WelfareVipItemView.text2"));
  set("fightNum", ADVERTISED_COPPER);
  for (int slot = 1; slot <= WelfareInfo::LOGIN_DAYS; ++slot)
    onTap(filled("showItem%s", slot), [this, slot] { selectDays(chosenSlot_ = slot); });
  onTap("getBtn", [this] { claim(); });
  bus().addEventListener(GlobalEventType::newly_welfareLoginAccept, &SevenDaysPanel::claim, this);
  models::welfareInfo->addEventListener(GlobalEventType::playerInfo_loginUpdate, &SevenDaysPanel::update, this);
  update();
  CommonMessageAdder::getDayAwardInfo();
}

void SevenDaysPanel::update() {
  auto& info = *models::welfareInfo;
  bool early = info.loginDays <= FIRST_HIGHLIGHT;
  set("totalloginDays", info.loginDays);
  set("loginDays", early ? FIRST_HIGHLIGHT : WelfareInfo::LOGIN_DAYS);
  picture("showItems", paths::getUISource(early ? "outPic/item_3.png" : "outPic/item_7.png"));
  for (int day = 1; day <= WelfareInfo::LOGIN_DAYS; ++day) show(filled("hasGotItem%s", day), info.loginAwardDays.contains(day));
  selectDays(chosenSlot_ > 0 ? chosenSlot_ : std::clamp(info.loginDays, 1, WelfareInfo::LOGIN_DAYS));
}

void SevenDaysPanel::selectDays(int slot) {
  auto& info = *models::welfareInfo;
  auto& gifts = allTemplates::dayAwardTemplateList->getTemplates();
  auto* gift = slot <= std::ssize(gifts) ? &gifts[static_cast<size_t>(slot - 1)] : nullptr;
  selectedDay_ = gift ? gift->day : slot;
  auto& chosen = at<Widget>(filled("showItem%s", slot));
  at<Widget>("ImageView_893503").x(chosen.position().x + (0.5f - chosen.anchor().x) * chosen.size().w);
  fillCells(*this, "award", DAY_GIFT_CELLS, gift ? Rewards::forged(gift->awardList) : Rewards());
  showClaim(*this, "getBtn", "hasGot", claimState(gift && selectedDay_ <= info.loginDays, info.loginAwardDays.contains(selectedDay_)),
            DAY_GIFT_GLOW);
}

void SevenDaysPanel::claim() { WelfareMessageSender::gainDayAward(selectedDay_); }
