/*
 * Numbers the ranks in a guild; a zero-initialized value means plain member.
 */
#pragma once

namespace LeagueJob {
enum Job : int { member = 0, leader = 1, viceLeader = 2 };
}
