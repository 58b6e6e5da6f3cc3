/*
 * Holds the tutorial's screens and the handlers that open them. Triggers, map events and received
 * tasks come in through the private methods, while the two public ones let other code open a copy
 * talk or an accept view directly. The views and panel slots live as long as this object.
 */
#pragma once
// Opens the tutorial's screens when a trigger asks for one. The story itself is in the tables of tasks and steps.
#include "features/tutorial/guide_accept_view.h"
#include "features/tutorial/guide_click_container.h"
#include "features/tutorial/guide_fly_view.h"
#include "features/tutorial/guide_new_module_view.h"
#include "features/tutorial/guide_npc_copy_talk_view.h"
#include "features/tutorial/guide_npc_talk_view.h"
#include "features/tutorial/guide_rider_view.h"
#include "features/tutorial/guide_tip_view.h"
#include "features/tutorial/guide_welcome_view.h"
#include "ui/kit/windows/panel_slot.h"

class Tutorial : public Owner {
 public:
  Tutorial();
  void showCopyTalk(int talkId, CompanionKind::Kind companion = CompanionKind::none);
  void showAcceptView(CompanionKind::Kind companion, std::function<void()> onClosed = {});

 private:
  void onTrigger(const TriggerInfo& trigger);
  void guideShow(int stepId);
  void showTalk(int talkId, int endAction);
  void showWelcome() { welcome_.open(); }
  // Entering the world clears the flag, so readiness left from an earlier map does not count for
  // the new one.
  void onWorldEntered() { isMapReady_ = false; }
  void onMapReady();
  void onTasksReceived();
  void tick();

  bool isMapReady_ = false;

  GuideTipView guideTip_;
  GuideNewModuleView moduleGuide_;
  Ref<GuideClickContainer> guideClickContainer_;
  // The two talks are held weakly: either may already be gone, so test the reference before use.
  WeakRef<GuideNpcTalkView> guideNpcTalk_;
  WeakRef<GuideNpcCopyTalkView> guideNpcCopyTalk_;
  PanelSlot<GuideWelcomeView> welcome_;
  PanelSlot<GuideFlyView> flyBanner_;
  PanelSlot<GuideRiderView> riderLesson_{onStack({.dimmed = false})};
};
