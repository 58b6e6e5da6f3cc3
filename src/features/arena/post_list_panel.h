#pragma once
// The six posts on the list of the gods or of the demons, with their holders, and the wait until the player can challenge one again.

#include "features/arena/post_views.h"
#include "ui/kit/windows/base_panel.h"

class PostListPanel : public BasePanel {
 public:
  explicit PostListPanel(int copyId);
  void dispose() override;

 private:
  void updatePosts();
  void setMissionData(const PostRecord& post, const DrevoTemplateInfo& job);
  void updateTime();
  void offerReset();

  int copyId_;
  CountDownLabel wait_;
  PanelSlot<DrevoItemPanel> details_;
};
