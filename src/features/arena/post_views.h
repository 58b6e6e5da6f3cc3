#pragma once
// The screens of a post, which is an office that players win (see posts.h): details, list of posts, challenge and result.

#include "core/events/arena.h"
#include "data/static/companions/drevo_template.h"
#include "hud/copies/copy_follow_panel.h"
#include "protocol/posts.h"
#include "ui/kit/windows/panel_slot.h"

int missionNumberOf(const DrevoTemplateInfo& job);  // the post's mission in its dungeon, counted from 1; -1 if not found
std::string jobIcon(const DrevoTemplateInfo& job);
std::string guardianName(const DrevoTemplateInfo& job);
void showGuardian(View& view, std::string_view widgetName, const DrevoTemplateInfo& job);

class DrevoOtherJobView : public PopUp {
 public:
  explicit DrevoOtherJobView(bool gods);
  void hideFormClickContainer() override { dispose(); }
};

class DrevoItemPanel : public PopUp {
 public:
  DrevoItemPanel(const PostRecord& post, const DrevoTemplateInfo& job);

 private:
  void showHolderAndVictims(const PostRecord& post);
  void startChallenge();

  const DrevoTemplateInfo& job_;
  int64_t holderId_;
  ScreenPanelSlot<DrevoOtherJobView> jobList_{*this};
};

class CopyDrevoFollowPanel : public CopyFollowPanel {
 public:
  CopyDrevoFollowPanel();
};

class DrevoResultPanel : public PopUp {
 public:
  explicit DrevoResultPanel(const DvResult& result);
  bool canOpenByItself() const override { return true; }
};
