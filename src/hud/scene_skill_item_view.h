#pragma once
// A skill on a button of the layout, with its icon and cooldown.
#include <functional>
#include <string_view>

#include "data/model/hero/skill_item_list.h"

class Sprite;
class Widget;
class SkillCoolDown;

class SceneSkillItemView : public Owner {
 public:
  const int place;  // position on the skill bar, 0 = the button is elsewhere

  SceneSkillItemView(Sprite& icon, Widget& button, std::function<void()> onTap, int number = 0);
  void setEnabled(bool enabled);
  bool isEnabled() const { return isEnabled_; }
  void setVisible(bool visible);
  Widget& button() const { return *button_; }
  void setImage(std::string_view path);
  void setSkillInfo(Ref<SkillItemInfo> skill);  // nullptr if the button has no skill
  const Ref<SkillItemInfo>& getSkillInfo() const { return info_; }

 private:
  void updateCDEffect(int64_t leftMs);
  Ref<Sprite> icon_;
  Ref<Widget> button_;
  Ref<SkillItemInfo> info_;
  WeakRef<SkillCoolDown> coolDown_;
  bool isEnabled_ = true;
};

std::string skillIcon(std::string_view folder);  // path of a skill's picture; `folder` is its template's iconPath
