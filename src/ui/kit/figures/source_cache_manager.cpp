#include "ui/kit/figures/source_cache_manager.h"

#include <algorithm>

#include "core/ticks.h"
#include "engine/scene/loader.h"
#include "engine/scene/sprite.h"
#include "engine/services/files.h"

namespace {
constexpr int64_t FREE_DELAY_MS = 180000;
constexpr size_t MAX_RELAXED_BYTES = 10 << 20;  // total size of all pictures above which unused ones are freed earlier
constexpr int64_t EARLY_FREE_DELAY_MS = 4000;
// Replaces EARLY_FREE_DELAY_MS after a change of map: short, so that the figures of two maps are not in memory together, but long enough
// for the hero's pictures to be requested again.
constexpr int64_t MAP_CHANGE_FREE_DELAY_MS = 400;

// A window shows dozens of item icons, each of only a few kilobytes. They are loaded without waiting for other pictures, and are kept
// longer because the next window needs them again.
bool isIcon(std::string_view path) { return path.starts_with("res/image/goods/"); }

std::string sheetDescriptionPath(const std::string& sheet) { return sheet.substr(0, sheet.rfind('.')) + ".json"; }
}  // namespace

SourceCacheManager::SourceCacheManager() { ticks().addTick(&SourceCacheManager::tick, this); }

void SourceCacheManager::setImage(Sprite& widget, std::string_view path, SourceStaticType::Clear policy, std::function<void()> onSet,
                                  bool isUrgent) {
  for (auto& [old, source] : sources_)
    if (dropReference(widget, true, source)) break;
  if (path.empty()) return widget.file("");
  auto show = [&widget, path = std::string(path), onSet = std::move(onSet)] {
    widget.file(path);
    if (onSet) onSet();
  };
  addReference(path, false, {&widget, widget.lifeLine(), true, std::move(show)}, policy, isUrgent);
}

void SourceCacheManager::addQuote(Owner& owner, std::string_view path, std::function<void()> onLoaded, SourceStaticType::Clear policy,
                                  bool isUrgent) {
  addReference(path, false, {&owner, owner.lifeLine(), false, std::move(onLoaded)}, policy, isUrgent);
}

void SourceCacheManager::addPlist(Owner& owner, std::string_view path, std::function<void()> onLoaded, SourceStaticType::Clear policy) {
  addReference(path, true, {&owner, owner.lifeLine(), false, std::move(onLoaded)}, policy, false);
}

void SourceCacheManager::addReference(std::string_view path, bool isSheet, Reference reference, SourceStaticType::Clear policy,
                                      bool isUrgent) {
  auto at = sources_.find(path);
  bool isNew = at == sources_.end();
  if (isNew) at = sources_.try_emplace(std::string(path)).first;
  auto& [name, source] = *at;
  // If the file was missing at the first attempt, an update may have added it since.
  if (source.state == Source::Loaded && !textures().find(path) && files::exists(path)) {
    source.state = Source::Queued;
    queue_.push_back(name);
  }
  if (isNew) {
    source.isSheet = isSheet;
    source.policy = policy;
    if (isIcon(path)) load(name);
    else if (isUrgent) queue_.push_front(name);
    else queue_.push_back(name);
  }
  source.unusedSinceMs = NEVER;
  source.references.push_back(std::move(reference));
  if (source.state == Source::Loaded) callWaiting(name);
}

void SourceCacheManager::removeQuote(const Owner& owner, std::string_view path) {
  if (auto at = sources_.find(path); at != sources_.end()) dropReference(owner, false, at->second);
}

bool SourceCacheManager::dropReference(const Owner& owner, bool isForDisplay, Source& source) {
  auto& references = source.references;
  auto isDropped = [&](const Reference& reference) {
    return reference.owner == &owner && reference.isForDisplay == isForDisplay && reference.lifeLine.isAlive();
  };
  auto at = std::ranges::find_if(references, isDropped);
  if (at == references.end()) return false;
  references.erase(at);
  if (references.empty()) onUnused(source);
  return true;
}

void SourceCacheManager::onUnused(Source& source) {
  if (source.policy != SourceStaticType::changeSceneAndFiveM) source.unusedSinceMs = ticks().currentTime();
}

void SourceCacheManager::changeScene() {
  freeUnused();
  for (auto& [path, source] : sources_) {
    if (!source.references.empty()) continue;
    if (source.policy == SourceStaticType::changeSceneAndFiveM) source.unusedSinceMs = ticks().currentTime();
    else source.unusedSinceMs -= EARLY_FREE_DELAY_MS - MAP_CHANGE_FREE_DELAY_MS;
  }
}

void SourceCacheManager::tick() {
  skipsTick_ = !skipsTick_;
  if (skipsTick_) return;
  if (!queue_.empty()) {
    std::string next = std::move(queue_.front());
    queue_.pop_front();
    load(next);
  }
  freeUnused();
}

void SourceCacheManager::load(const std::string& path) {
  auto at = sources_.find(path);
  if (at == sources_.end() || at->second.state != Source::Queued) return;  // freed while it waited
  at->second.state = Source::Loading;
  loader::loadPicture(path, *this, [this, path](Ref<const Frame>) {
    auto source = sources_.find(path);
    if (source == sources_.end()) return textures().release(path);  // no longer needed
    if (source->second.isSheet) frames().add(sheetDescriptionPath(path));
    source->second.state = Source::Loaded;
    callWaiting(path);
  });
}

// Calls all waiting callbacks. Each may request further pictures or release its own.
void SourceCacheManager::callWaiting(const std::string& path) {
  auto isWaiting = [](const Reference& reference) { return reference.onLoaded != nullptr; };
  auto& references = sources_.find(path)->second.references;
  for (auto next = references.begin(); (next = std::find_if(references.begin(), references.end(), isWaiting)) != references.end();) {
    auto onLoaded = std::exchange(next->onLoaded, nullptr);
    if (next->lifeLine.isAlive()) onLoaded();
  }
}

void SourceCacheManager::freeUnused() {
  for (auto at = sources_.begin(); at != sources_.end();) {
    auto& [path, source] = *at;
    size_t removedCount = std::erase_if(source.references, [](const Reference& reference) { return !reference.lifeLine.isAlive(); });
    if (removedCount > 0 && source.references.empty()) onUnused(source);
    if (!shouldDelete(path, source)) {
      ++at;
      continue;
    }
    if (source.isSheet) frames().remove(sheetDescriptionPath(path));
    textures().release(path);
    at = sources_.erase(at);
  }
}

bool SourceCacheManager::shouldDelete(std::string_view path, const Source& source) {
  if (source.policy == SourceStaticType::neverClear || !source.references.empty()) return false;
  if (source.policy == SourceStaticType::clearImmediately) return true;
  bool isFreedEarly = textures().bytes() > MAX_RELAXED_BYTES && !isIcon(path);
  return ticks().currentTime() - source.unusedSinceMs > (isFreedEarly ? EARLY_FREE_DELAY_MS : FREE_DELAY_MS);
}

int SourceCacheManager::quoteCount(std::string_view path) const {
  auto at = sources_.find(path);
  return at == sources_.end() ? 0 : static_cast<int>(at->second.references.size());
}

bool SourceCacheManager::isLoaded(std::string_view path) const {
  auto at = sources_.find(path);
  return at != sources_.end() && at->second.state == Source::Loaded;
}
