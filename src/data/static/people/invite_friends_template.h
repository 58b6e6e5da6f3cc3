#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A reward for bringing so many friends into the game, or for having been brought.
struct InviteFriendsTemplateInfo {
  int awardId = 0;
  int awardTyte = 0;  // 1: for who invites
  int needCount = 0;
  std::vector<std::vector<int64_t>> awardList;  // goods and count

  void fields(auto& io) {
    io.byte(awardId).byte(awardTyte).int16(needCount);
    column::numberLists(io, awardList);
  }
};

class InviteFriendsTemplateList : public TemplateList<InviteFriendsTemplateInfo, &InviteFriendsTemplateInfo::awardId> {
 public:
  std::vector<const InviteFriendsTemplateInfo*> getTiers() const;  // for who invites, the easiest first
  const InviteFriendsTemplateInfo* getWelcome() const;             // for who was invited; perhaps none
};

namespace allTemplates {
extern Table<InviteFriendsTemplateList> inviteFriendsTemplateList;
}
