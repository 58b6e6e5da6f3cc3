#pragma once
// A page of the inspection window, 888 x 514 points: compares a companion of the inspected player with the local player's.
//
//   if (models::inspectedCompanions->of(kind).exists) put<XiaofeiComparePanel>("page", kind, inspected.career);
#include "core/career.h"
#include "protocol/companion_kind.h"
#include "ui/kit/view.h"

struct InspectedCompanion;

class XiaofeiComparePanel : public View {
 public:
  XiaofeiComparePanel(CompanionKind::Kind kind, Career career);

 private:
  void showGear(CompanionKind::Kind kind, const InspectedCompanion& inspected);
  void compareAttributes(CompanionKind::Kind kind, const InspectedCompanion& inspected);
};
