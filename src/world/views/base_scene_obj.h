#pragma once
// The view of an object on the map, such as a player: a figure with its shadow, its name, and a ring when it is selected. SceneFigures
// creates the view when the object is to be shown, and removes it when the object has left the map.
#include <string>
#include <vector>

#include "ui/kit/effects/effect.h"
#include "ui/kit/figures/base_character.h"
#include "world/map/scene_obj_node.h"
#include "world/objects/scene_obj_info.h"
#include "world/views/scene_name_label.h"

class BaseSceneObj : public SceneObjNode {
 public:
  explicit BaseSceneObj(SceneObjInfo& info);
  virtual void init();         // called after construction, because it uses virtual functions
  virtual void updateFrame();  // updates the view from the object's data
  void fadeAway();             // called when the object has left the map
  void dispose() override;

  SceneObjInfo& getObjInfo() const override { return *info_; }
  BaseCharacter* getCharacter() const { return character_.get(); }  // nullptr if the object's type or table row has no figure
  Point getScenePos() const { return info_->getPosition(); }

  virtual bool checkShow() const;  // whether it should be visible now
  void updateVisible() { setFigureVisible(checkShow()); }
  bool getFigureVisible() const override { return figureVisible_; }
  bool responseMouse() const override { return info_->canBeSelect(); }
  Size getContentSize() const override { return {80, 100}; }
  void doMouseClick() override {}
  void updateName();  // called when anything above its head has changed

 protected:
  enum Depth { GROUND = 0, FIGURE = 1, ABOVE = 2, NAME = 3 };
  static constexpr int TRANSLUCENT_OPACITY = 100;  // of 255, for figures behind trees and houses
  bool isInSight() const;

  BaseCharacter& createFigure(Ref<CharacterInfo> look, Point offset, float scale = 1);  // `offset`: from the feet, y upward
  void attachFigure(Node& figure, Point offset);                                        // uses a figure that is no BaseCharacter
  virtual void placeFigure(Point offset);
  virtual void onLookChange() {}  // called when the figure first appears or its appearance changes
  virtual bool showShadow() const { return character_ != nullptr; }
  virtual float getShadowSize() const { return getContentSize().w / 80; }
  void updateShadow();

  // A permanent effect on the figure. replaceEffect() removes the previous one; an id of 0 or without a table row only removes it.
  struct AttachedEffect {
    int id = 0;
    WeakRef<Effect> effect;
  };
  Effect* replaceEffect(AttachedEffect& attached, int effectId, Depth depth, float scale = 0);  // scale 0 = the scale in the table

  SceneNameLabel& getNameField() { return *nameField_; }  // placed at getNameHeight()
  virtual bool showName() const { return true; }          // while the object is not selected
  virtual bool hideName() const { return false; }         // even if the object is selected
  virtual float getNameHeight() const { return 150; }
  virtual std::vector<SceneNameLabel::Line> getNameLines() const;  // from bottom to top, beginning with the name
  virtual std::string getCampIcon() const { return {}; }           // picture of the camp beside the name
  static std::string campIconOf(int warState);
  virtual std::string getSelectIcon() const { return {}; }  // picture of the selection ring

  virtual bool shouldBeTranslucent() const { return false; }

 private:
  void setFigureVisible(bool visible);
  void selectChangeHandler();

  Ref<SceneObjInfo> info_;
  Ref<Node> body_ = make<Node>();  // everything that becomes half transparent behind a tree
  Ref<SceneNameLabel> nameField_ = make<SceneNameLabel>();
  Ref<Sprite> shadow_ = make<Sprite>(), selectView_ = make<Sprite>();
  Ref<BaseCharacter> character_;
  Ref<Node> figure_;     // character_, or another node that is shown instead
  Point shownPosition_;  // position of the object when the view was last updated
  bool figureVisible_ = false, isTranslucent_ = false;
};

Point figureOffset(const auto& row) { return {static_cast<float>(row.offsetX), static_cast<float>(row.offsetY)}; }
