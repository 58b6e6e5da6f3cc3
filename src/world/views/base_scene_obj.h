#pragma once
// What one sees of a record of the map: a figure with its shadow, its name, and a ring when it is selected. SceneFigures makes the
// view when the record appears and lets it go with it.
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
  virtual void init();    // after all constructors: what the kinds decide
  virtual void follow();  // every frame: draws what the record says now
  void fadeAway();        // the record has gone
  void dispose() override;

  SceneObjInfo& getObjInfo() const override { return *info_; }
  BaseCharacter* getCharacter() const { return character_.get(); }  // none: the kind or the row has no figure
  Point getScenePos() const { return info_->getPosition(); }

  virtual bool checkShow() const;  // whether it may be seen now
  void updateVisible() { setFigureVisible(checkShow()); }
  bool getFigureVisible() const override { return figureVisible_; }
  bool responseMouse() const override { return info_->canBeSelect(); }
  Size getContentSize() const override { return {80, 100}; }
  void doMouseClick() override {}
  void updateName();  // something that stands over the head has changed

 protected:
  enum Depth { GROUND = 0, FIGURE = 1, ABOVE = 2, NAME = 3 };
  static constexpr int SEE_THROUGH = 100;  // opacity behind trees and houses
  bool isInSight() const;

  BaseCharacter& makeFigure(Ref<CharacterInfo> look, Point offset, float scale = 1);  // offset from the feet, upward
  void useFigure(Node& figure, Point offset);                                         // one that is no BaseCharacter
  virtual void placeFigure(Point offset);
  virtual void lookHandler() {}  // the figure appears, or looks otherwise from now on
  virtual bool showShadow() const { return character_ != nullptr; }
  virtual float getShadowSize() const { return getContentSize().w / 80; }
  void updateShadow();

  // A lasting effect on the figure, which takes the place of the one before. 0, or one without a row: none.
  struct Worn {
    int id = 0;
    WeakRef<Effect> effect;
  };
  Effect* wear(Worn& worn, int effectId, Depth depth, float scale = 0);  // scale 0: as the table says

  SceneNameLabel& getNameField() { return *nameField_; }  // at its name height
  virtual bool showName() const { return true; }          // when it is not selected
  virtual bool hideName() const { return false; }         // even when it is
  virtual float getNameHeight() const { return 150; }
  virtual std::vector<SceneNameLabel::Line> getNameLines() const;  // from the name upward
  virtual std::string getCampIcon() const { return {}; }           // beside the name
  static std::string campIcon(int warState);
  virtual std::string getSelectIcon() const { return {}; }  // the ring

  virtual bool isInMask() const { return false; }  // shines through

 private:
  void setFigureVisible(bool visible);
  void selectChangeHandler();

  Ref<SceneObjInfo> info_;
  Ref<Node> body_ = make<Node>();  // all that turns see-through behind a tree
  Ref<SceneNameLabel> nameField_ = make<SceneNameLabel>();
  Ref<Sprite> shadow_ = make<Sprite>(), selectView_ = make<Sprite>();
  Ref<BaseCharacter> character_;
  Ref<Node> figure_;  // the same, or what is shown instead
  Point place_;       // of the record when it was last drawn
  bool figureVisible_ = false, inMask_ = false;
};

// By how much a row of a table shifts its figure.
Point offsetOf(const auto& row) { return {static_cast<float>(row.offsetX), static_cast<float>(row.offsetY)}; }
