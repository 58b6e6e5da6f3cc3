#include "data/model/people/bang_zhan_info.h"

#include "core/events/league.h"

Model<BangZhanInfo> models::bangZhanInfo;

void BangZhanInfo::setApplicantNum(int count) {
  applicantNum = count;
  dispatch(GlobalEventType::bangzhan_applicantNum);
}
