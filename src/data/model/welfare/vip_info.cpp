/*
 * Copies the server's VIP counters and announces changes to the weekly awards taken.
 */
#include "data/model/welfare/vip_info.h"

#include "core/events/player.h"
#include "data/static/welfare/vip_template.h"
#include "protocol/hero.h"
#include "protocol/player.h"

void VipInfo::apply(const VipInfoRecord& record) {
  expeditionRestCount = record.expeditionRestCount;
  speakerCount = record.speakerCount;
  reliveCount = record.reliveCount;
  auto awards = static_cast<uint32_t>(record.weekAwards);
  // The counters above are already stored, but their changes send no event.
  if (awardIndex_ == awards) return;
  awardIndex_ = awards;
  dispatch(GlobalEventType::playerInfo_vipWeekAwardUpdate);
}

bool VipInfo::getIsAward(int vipLevel) const {
  auto* vip = allTemplates::vipTemplateList->getTemplate(vipLevel);
  // With awardIndex_ 5, a weekAwardIndex of 4 matches and 2 does not.
  return vip && awardIndex_ & static_cast<uint32_t>(vip->weekAwardIndex);
}
