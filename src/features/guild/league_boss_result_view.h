#pragma once
// What a run against the guild's bosses has brought. Its button leads back to them.
#include "protocol/league.h"
#include "ui/kit/windows/pop_up.h"

class LeagueBossResultView : public PopUp {
 public:
  explicit LeagueBossResultView(const ClubcopyAward& award);
};
