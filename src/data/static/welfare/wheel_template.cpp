/*
 * Finds the wheel of fortune that is running and the prizes to show on it. Both
 * getCurrentTemplate() methods return the first row whose period contains the present, or null if
 * there is none, so row order decides between overlapping periods.
 */
#include "data/static/welfare/wheel_template.h"

#include <algorithm>

#include "data/static/table/define_table.h"

Table<ZhuanPanTemplateList> allTemplates::zhuanpanTemplateList{94, "zhuanpan"};
Table<YuanbaoTemplateList> allTemplates::yuanbaoTemplateList{96, "yuanbao"};
Table<WashGoldTemplateList> allTemplates::washGoldTemplateList{112, "washGold"};
Table<OnlineRewardsTemplateList> allTemplates::onlineRewardsTemplateList{68, "onlineRewards"};

const ZhuanPanTemplateInfo* ZhuanPanTemplateList::getCurrentTemplate(ServerTime now, ServerTime openTime) const {
  int64_t day = daysBegunSinceOpening(now, openTime);
  // With beginTime 1 and endTime 4, the wheel runs on days 1 to 3.
  for (auto& wheel : getTemplates())
    if (wheel.beginTime <= day && day < wheel.endTime) return &wheel;
  return nullptr;
}

const YuanbaoTemplateInfo* YuanbaoTemplateList::getCurrentTemplate(ServerTime now, ServerTime openTime) const {
  int64_t day = daysBegunSinceOpening(now, openTime);
  for (auto& wheel : getTemplates()) {
    // The type decides whether server days or absolute times count; the other pair is ignored.
    if (wheel.type == YuanbaoTemplateInfo::byDays && wheel.begin <= day && day < wheel.finish) return &wheel;
    if (wheel.type == YuanbaoTemplateInfo::byDates && wheel.beginData <= now && now < wheel.finishData) return &wheel;
  }
  return nullptr;
}

std::vector<Reward> WashGoldTemplateList::prizes() const {
  if (getTemplates().empty()) return {};
  return getTemplates().front().itemList;
}

std::vector<WeightedReward> OnlineRewardsTemplateInfo::prizes() const {
  auto shown = itemList;
  // The minimum keeps resize() from padding a short list with empty prizes.
  shown.resize(std::min<size_t>(shown.size(), WHEEL_CELLS));
  return shown;
}

int OnlineRewardsTemplateList::freeCount() const {
  // A draw is free if its fee is 0, whatever its time.
  return static_cast<int>(std::ranges::count(getTemplates(), 0, &OnlineRewardsTemplateInfo::fee));
}
