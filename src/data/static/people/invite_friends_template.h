#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A reward for inviting a number of friends into the game, or for having been invited.
struct InviteFriendsTemplateInfo {
  int awardId = 0;
  int awardTyte = 0;  // 1 = for the player who invites, otherwise for the one who was invited
  int needCount = 0;
  std::vector<Reward> awardList;

  void fields(auto& io) {
    io.byte(awardId).byte(awardTyte).int16(needCount);
    column::rewards(io, awardList);
  }
};

class InviteFriendsTemplateList : public TemplateList<InviteFriendsTemplateInfo, &InviteFriendsTemplateInfo::awardId> {
 public:
  std::vector<const InviteFriendsTemplateInfo*> getTiers() const;  // rewards for inviting, fewest friends first
  const InviteFriendsTemplateInfo* getWelcome() const;             // reward for having been invited; nullptr if there is none
};

namespace allTemplates {
extern Table<InviteFriendsTemplateList> inviteFriendsTemplateList;
}
