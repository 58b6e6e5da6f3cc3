#pragma once
// A figure on the map or in a panel, as described by its CharacterInfo: body, weapon, mount and wings are animated in step. It loads its
// sprite sheets when it is first shown, and follows changes of the CharacterInfo. A new appearance is shown once all its sheets are loaded.
//
//   auto doll = make<BaseCharacter>(player.characterInfo);
//   place.add(*doll);
//   doll->show(DirectType::bottom);
#include <functional>
#include <memory>
#include <vector>

#include "data/static/world/direct_type.h"
#include "engine/scene/sprite.h"

class CharacterInfo;
struct CharacterAnimaInfo;

class BaseCharacter : public Node {
 public:
  // Near: the figure only stands in a panel, enlarged and facing the player. It uses finer sprite sheets for this, if there are any.
  enum Distance { Far, Near };
  explicit BaseCharacter(Ref<CharacterInfo> info, Distance distance = Far);
  ~BaseCharacter() override;
  void show(int direction);  // plays the default animation of its kind
  void updateDir(int direction);
  void doAnima(const CharacterAnimaInfo& anima, float speed = 1);  // starts at the first frame, unless `anima` is already playing
  void playAnimaIfIdle(const CharacterAnimaInfo& anima);           // like doAnima(), but only if the current animation may be replaced
  // Called at the end of an animation that does not repeat.
  void setAnimaCompleteCallback(std::function<void()> onComplete) { onAnimaComplete_ = std::move(onComplete); }
  // Called when a new appearance is shown.
  void setLookChangedCallback(std::function<void()> onChanged) { onLookChanged_ = std::move(onChanged); }
  void dispose() override;

 protected:
  void onSceneChange(bool onScene) override;

 private:
  struct Look;
  struct Layer {
    Ref<Sprite> sprite = make<Sprite>();
    std::vector<Ref<const Frame>> pictures;  // of the current animation and direction
  };

  void styleUpdateHandler();
  void startLoad();
  void onSheetLoaded();
  void play(const CharacterAnimaInfo& anima);
  void findPictures();
  void setFrame();
  void tick(double seconds, int frames);

  Ref<CharacterInfo> characterInfo_;
  Distance distance_;
  std::unique_ptr<Look> look_;
  std::unique_ptr<Look> nextLook_;  // still loading
  std::vector<Layer> layers_;
  const CharacterAnimaInfo* currentAnima_ = nullptr;
  bool playsDefaultAnima_ = true;
  int dir_ = DirectType::rightBottom;
  int index_ = 0;     // of the current picture, counted from 0
  float framesLeft_;  // until the next picture
  float speed_ = 1;   // 2 = twice as fast as in the table
  std::function<void()> onAnimaComplete_, onLookChanged_;
};
