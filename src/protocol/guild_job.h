/*
 * Numbers the jobs in a guild; a higher number isn't a higher job, as viceLeader is 2 and leader
 * 1.
 */
#pragma once

namespace GuildJob {
enum Job : int { member = 0, leader = 1, viceLeader = 2 };
}
