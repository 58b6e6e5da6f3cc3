#pragma once
// Appearance and pose of a figure, independent of the node that draws it. After changes, call updateStyleBin(): only then do the figures on
// screen load their pictures again.
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/career.h"
#include "core/event.h"
#include "data/static/world/source_static_type.h"
#include "engine/base/ref.h"

struct CharacterAnimaInfo;

class CharacterInfo : public RefCounted, public EventDispatcher {
 public:
  // Slots for what a player wears. A slot holds the id of a row in the table of its kind.
  enum Style : int {
    cloth = 1,  // whatever the id, the figure wears the standard clothes of its career
    weapon = 2,
    rider = 3,
    wing = 4,
    god = 5,  // the god weapon, shown instead of the normal weapon
    sprite = 6,
    change = 7,  // id of the monster as which the figure is drawn
    fashion = 8,
    fazhen = 11,
    longhun = 12,
    foot = 14,
  };
  struct Layer {          // a sprite sheet; both texts are "" if there is nothing to draw
    std::string path;     // without ".png"
    std::string picture;  // its name
  };

  Career career{};
  std::string picture;           // name of the sprite sheet, for figures that are not players
  bool isHorse = false;          // riding
  bool showDefaultCloth = true;  // false for a preview that shows only a mount or the like
  bool hideWing = false;
  bool isbuffChange = false;                         // drawn as a monster
  const CharacterAnimaInfo* defaultAnima = nullptr;  // replaces the standard standing animation of this kind of figure

  explicit CharacterInfo(std::string_view sourceType = SourceStaticType::player) : sourceType_(sourceType) {}

  int getStyle(Style slot) const;  // the id in this slot; 0 = none
  void setStyleBin(Style slot, int style) { styleList_[slot] = style; }
  void copyStyles(const CharacterInfo& other) { styleList_ = other.styleList_; }
  void clearStyleBin() { styleList_.clear(); }
  void updateStyleBin();            // dispatches the event playerInfo_style
  void forceChange(int monsterId);  // 0 restores the normal appearance

  std::string_view getSourceType() const { return sourceType_; }  // unused
  std::vector<Layer> getPaths() const;  // for a player: body, weapon, mount and wing; for other figures, one picture
  // Common beginning of the names of an animation's pictures: "1_110800_6_" is followed by "200.png", for example.
  std::string getSourceTypeValue(std::string_view layerPicture, std::string_view action) const;
  const CharacterAnimaInfo& getDefaultAnima() const;
  int getRiderHeight() const;  // height of the name above the feet, in pixels
  int getSprite() const;       // number of the picture; -1 = none
  int getFazhenId() const { return getStyle(fazhen); }
  int getLongHunId() const { return getStyle(longhun); }
  int getFootId() const { return getStyle(foot); }
  std::string getDefaultClothPath() const;

 private:
  bool rides() const { return isHorse && getStyle(rider) > 0; }
  std::string bodyPicture() const;
  std::string weaponPicture() const;
  std::string mountPicture() const;
  std::string wingPicture() const;

  std::string_view sourceType_;
  std::map<int, int> styleList_;
};
