/*
 * Holds the invitation rewards and splits them by awardTyte into the inviter's tiers and the
 * newcomer's welcome reward.
 */
#include "data/static/people/invite_friends_template.h"

#include <algorithm>

#include "data/static/table/define_table.h"

Table<InviteFriendsTemplateList> allTemplates::inviteFriendsTemplateList{123, "inviteFriends"};

constexpr int FOR_INVITER = 1;

std::vector<const InviteFriendsTemplateInfo*> InviteFriendsTemplateList::getTiers() const {
  std::vector<const InviteFriendsTemplateInfo*> tiers;
  for (auto& row : getTemplates())
    if (row.awardTyte == FOR_INVITER) tiers.push_back(&row);
  // Tiers with the same needCount keep their order in the table.
  std::ranges::stable_sort(tiers, {}, &InviteFriendsTemplateInfo::needCount);
  return tiers;
}

// If several rows qualify, the first one wins.
const InviteFriendsTemplateInfo* InviteFriendsTemplateList::getWelcome() const {
  for (auto& row : getTemplates())
    if (row.awardTyte != FOR_INVITER) return &row;
  return nullptr;
}
