#pragma once
// One of the two lists of posts (see posts.h): six posts with their holders, and the time until the player can challenge again.

#include "features/arena/post_views.h"
#include "ui/kit/windows/base_panel.h"

class PostListPanel : public BasePanel {
 public:
  explicit PostListPanel(int copyId);

 private:
  void updatePosts();
  void setMissionData(const PostRecord& post, const DrevoTemplateInfo& job);
  void updateTime();
  void offerCooldownReset();

  int copyId_;
  CountDownLabel challengeCountDown_;
  ScreenPanelSlot<DrevoItemPanel> details_{*this};
};
