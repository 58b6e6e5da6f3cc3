/*
 * Draws a figure as a stack of sprites, one per layer, and animates them together. startLoad()
 * collects the sheets of a style in nextLook_, and onSheetLoaded() turns it into look_ once the
 * last sheet is there, so the old look stays visible during loading. findPictures() combines look,
 * animation and direction into a list of frames per layer and has to run after a change of any of
 * them. tick() then only moves index_ forward, and setFrame() shows the pictures at that index.
 */
#include "ui/kit/figures/base_character.h"

#include <algorithm>
#include <limits>

#include "core/events/global.h"
#include "core/events/player.h"
#include "core/global_manager.h"
#include "core/ticks.h"
#include "data/model/hero/character_info.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/world/direct_type.h"
#include "engine/base/log.h"
#include "engine/services/files.h"
#include "ui/kit/figures/source_cache_manager.h"

namespace {
// The z order of body, weapon, mount and wings.
constexpr int Z_SEEN_FROM_BEHIND[] = {2, 3, 1, 4}, Z_SEEN_FROM_FRONT[] = {4, 3, 2, 1};

bool isSeenFromBehind(int direction) { return direction == DirectType::leftTop || direction == DirectType::rightTop; }

constexpr char NEAR_SUFFIX[] = "_near";  // of a sprite sheet that shows the standing figure larger than on the map
constexpr float NEAR_SCALE = 2;

// The larger sheet must lie in the same folder as the sheet for the map. Otherwise somebody has replaced only one of them, and they may
// show different figures.
bool hasNearSheet(const std::string& path) {
  auto folderOf = [](const std::string& file) { return file.substr(0, file.rfind('/') + 1); };
  std::string near = files::diskPath(path + NEAR_SUFFIX + ".png");
  return !near.empty() && folderOf(near) == folderOf(files::diskPath(path + ".png"));
}

void logMissingPictures(const std::string& path, const std::string& start) {
  auto sheet = files::diskPath(path + ".json");
  // A sheet that is not on the disk is not reported here, only one that lacks the expected
  // pictures.
  if (!sheet.empty()) logOnce(start, "no picture " + start + "200.png or the like in " + sheet);
}
}  // namespace

struct BaseCharacter::Look : Owner {  // keeps its sheets in memory as long as it exists
  std::vector<CharacterInfo::Layer> layers;
  int loadingCount = 1;  // startLoad() itself counts as one until it has requested all sheets
};

// The initializers build on each other, so characterInfo_ has to be declared before currentAnima_,
// and currentAnima_ before framesLeft_.
BaseCharacter::BaseCharacter(Ref<CharacterInfo> info, Distance distance)
    : characterInfo_(std::move(info)),
      distance_(distance),
      currentAnima_(&characterInfo_->getDefaultAnima()),
      framesLeft_(static_cast<float>(currentAnima_->timePerFrame)) {
  cascadeOpacity(true);
  cascadeTint(true);
  characterInfo_->addEventListener(GlobalEventType::playerInfo_style, &BaseCharacter::styleUpdateHandler, this);
  bus().addEventListener(GlobalEventType::global_extImageLoaded, &BaseCharacter::styleUpdateHandler, this);
}

// Defined here because deleting a Look needs its complete type, which only this file has.
BaseCharacter::~BaseCharacter() = default;

void BaseCharacter::dispose() {
  look_.reset();
  nextLook_.reset();
  layers_.clear();
  Node::dispose();
}

void BaseCharacter::show(int direction) {
  updateDir(direction);
  playsDefaultAnima_ = true;
  play(characterInfo_->getDefaultAnima());
}

void BaseCharacter::doAnima(const CharacterAnimaInfo& anima, float speed) {
  playsDefaultAnima_ = false;
  speed_ = speed;
  play(anima);
}

void BaseCharacter::playAnimaIfIdle(const CharacterAnimaInfo& anima) {
  // If this animation is already running, it gets the new speed but does not start again, because
  // play() returns early.
  if (currentAnima_ == &anima || currentAnima_->canReplace(anima)) doAnima(anima);
}

void BaseCharacter::play(const CharacterAnimaInfo& anima) {
  if (currentAnima_ == &anima) return;
  currentAnima_ = &anima;
  index_ = 0;
  // Also ends the endless wait that tick() sets after the last frame of an animation that does not
  // repeat.
  framesLeft_ = static_cast<float>(anima.timePerFrame);
  findPictures();
}

void BaseCharacter::updateDir(int direction) {
  if (direction == 0) direction = DirectType::rightBottom;
  if (dir_ == direction) return;
  dir_ = direction;
  findPictures();
}

void BaseCharacter::onSceneChange(bool onScene) {
  if (!onScene) return ticks().removeTick(&BaseCharacter::tick, this);
  ticks().addTick(&BaseCharacter::tick, this);
  // Loading waits until the figure is first on the scene. When it returns later, it uses the look
  // it has.
  if (!look_ && !nextLook_) startLoad();
}

void BaseCharacter::styleUpdateHandler() {
  // A figure that has not begun to load needs nothing here: onSceneChange() will ask for the style
  // of that moment.
  if (look_ || nextLook_) startLoad();
}

void BaseCharacter::startLoad() {
  // Replaces a look that is still loading, so that the count starts afresh for the new style.
  nextLook_ = std::make_unique<Look>();
  nextLook_->layers = characterInfo_->getPaths();
  bool usesNearSheets = distance_ == Near && &characterInfo_->getDefaultAnima() != &AnimaInfoList::stand2;  // riders have no larger sheets
  for (auto& layer : nextLook_->layers) {
    // The layer keeps its place in the list, because its index decides its z order and its
    // pictures.
    if (layer.path.empty()) continue;
    // The suffix also tells findPictures() to halve the scale of this layer.
    if (usesNearSheets && hasNearSheet(layer.path)) layer = {layer.path + NEAR_SUFFIX, layer.picture + NEAR_SUFFIX};
    ++nextLook_->loadingCount;
    globalManager.sourceCacheManager->addPlist(*nextLook_, layer.path + ".png", [this] { onSheetLoaded(); }, SourceStaticType::clearOneM);
  }
  // Gives back the count that startLoad() held. It keeps the look from being complete before all
  // sheets are requested, and it completes a look that has no sheets at all.
  onSheetLoaded();
}

void BaseCharacter::onSheetLoaded() {
  if (--nextLook_->loadingCount > 0) return;
  auto old = std::exchange(look_, std::move(nextLook_));
  layers_.resize(look_->layers.size());
  for (size_t i = 0; i < layers_.size(); ++i) {
    add(*layers_[i].sprite);
    // setFrame() keeps the previous picture if a frame is missing, so a layer with a new sheet is
    // emptied first. Otherwise it could go on showing the old style. Unchanged layers keep their
    // picture and do not flicker.
    if (!old || old->layers[i].path != look_->layers[i].path) layers_[i].sprite->frame("");
  }
  // Needed even if the animation stays the same, because play() then returns before it looks up
  // pictures in the new look.
  findPictures();
  if (playsDefaultAnima_) play(characterInfo_->getDefaultAnima());
  if (onLookChanged_) onLookChanged_();
}

void BaseCharacter::findPictures() {
  auto& zOrder = isSeenFromBehind(dir_) ? Z_SEEN_FROM_BEHIND : Z_SEEN_FROM_FRONT;
  // Before the first look is complete, layers_ is empty and nothing happens. Later it has as many
  // entries as look_->layers, because onSheetLoaded() sets both and dispose() clears both.
  for (size_t i = 0; i < layers_.size(); ++i) {
    auto& [sprite, pictures] = layers_[i];
    pictures.clear();
    sprite->z(zOrder[i]);
    auto& picture = look_->layers[i].picture;
    float size = picture.ends_with(NEAR_SUFFIX) ? 1 / NEAR_SCALE : 1;
    // Directions to the left are mirrored by a negative x scale. A layer with the larger sheet
    // gets -0.5 and 0.5 there.
    sprite->scale(DirectType::isLeft(dir_) ? -size : size, size);
    if (picture.empty()) continue;
    std::string start = characterInfo_->getSourceTypeValue(picture, currentAnima_->sourceValue);
    for (int number = 1; number <= currentAnima_->dirFrameCount; ++number) {
      static std::string name;  // static to reuse its memory
      auto file = currentAnima_->getFrameByIndex(static_cast<int>(i) + 1, number, dir_);
      // A picture that is not found still takes its place in the list, so that the following ones
      // stay in step with the other layers.
      if (!file.empty()) pictures.push_back(frames().find(name.assign(start).append(file)));
    }
    bool hasFound = std::ranges::any_of(pictures, [](auto& frame) { return static_cast<bool>(frame); });
    if (playsDefaultAnima_ && !pictures.empty() && !hasFound) logMissingPictures(look_->layers[i].path, start);
  }
  setFrame();
}

void BaseCharacter::setFrame() {
  auto index = static_cast<size_t>(index_);
  for (auto& [sprite, pictures] : layers_)
    if (index < pictures.size() && pictures[index]) sprite->frame(pictures[index]);  // if a frame is missing, the previous one stays
}

void BaseCharacter::tick(double, int frames) {
  // The animation does not advance during the first load, so it begins with its first picture.
  if (!look_) return;
  framesLeft_ -= speed_ * static_cast<float>(frames);
  if (framesLeft_ > 0) return;
  auto framesPerPicture = static_cast<float>(currentAnima_->timePerFrame);
  // Catches up after a long tick. With 6 frames per picture, 2 left and 10 passed at speed 1,
  // framesLeft_ is -8: that makes 2 steps, and 4 frames remain for the new picture.
  int steps = 1 + static_cast<int>(-framesLeft_ / framesPerPicture);
  framesLeft_ += static_cast<float>(steps) * framesPerPicture;
  index_ += steps;
  int count = std::max(currentAnima_->dirFrameCount, 1);  // an animation without pictures keeps the previous picture
  if (index_ >= count && !currentAnima_->doRepeat) {
    index_ = count - 1;
    framesLeft_ = std::numeric_limits<float>::infinity();  // keep the last frame
    setFrame();
    // Comes last, because the handler may start another animation, whose index and time must not
    // be overwritten.
    if (onAnimaComplete_) onAnimaComplete_();
    return;
  }
  index_ %= count;
  setFrame();
}
