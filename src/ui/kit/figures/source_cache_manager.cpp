/*
 * Keeps a table of picture files with their references and takes an entry from Queued through
 * Loading to Loaded. setImage(), addQuote() and addPlist() all go through addReference(), which
 * queues an unknown path or, for an icon, loads it at once. tick() starts at most one queued load
 * and then sweeps the table. Losing the last reference normally starts a delay, after which
 * freeUnused() releases the picture. Entries may disappear while a load is running, so the
 * callback looks its path up again instead of keeping a pointer.
 */
#include "ui/kit/figures/source_cache_manager.h"

#include <algorithm>

#include "core/ticks.h"
#include "engine/base/find.h"
#include "engine/scene/loader.h"
#include "engine/scene/sprite.h"
#include "engine/services/files.h"

namespace {
constexpr int FRAMES_PER_PICTURE = 2;
constexpr int64_t FREE_DELAY_MS = 180000;
constexpr size_t MAX_RELAXED_BYTES = 10 << 20;  // total size of all pictures above which unused ones are freed earlier
constexpr int64_t EARLY_FREE_DELAY_MS = 4000;
// Short, so that the figures of two maps are not in memory together, but long enough for the hero's pictures to be requested again.
constexpr int64_t OLD_MAP_FREE_DELAY_MS = 400;

// A window shows dozens of item icons, each of only a few kilobytes. They are loaded without waiting for other pictures, and are kept
// longer because the next window needs them again.
bool isIcon(std::string_view path) { return path.starts_with("res/image/goods/"); }

// "a/b.png" gives "a/b.json": the frame description lies beside its sheet.
std::string sheetDescriptionPath(const std::string& sheet) { return sheet.substr(0, sheet.rfind('.')) + ".json"; }
}  // namespace

SourceCacheManager::SourceCacheManager() { ticks().callEvery(FRAMES_PER_PICTURE, &SourceCacheManager::tick, this); }

void SourceCacheManager::setImage(Sprite& widget, std::string_view path, SourceStaticType::Clear policy, std::function<void()> onSet,
                                  bool isUrgent) {
  // The widget's former picture must be released first, or its late load could still replace the
  // new one. Dropping a reference does not erase the entry, so setting the same path again finds
  // the picture still there.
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
  // For a path that is already known, the policy and the urgency of this call have no effect.
  auto [at, isNew] = sources_.try_emplace(std::string(path));
  auto& [name, source] = *at;
  // If the file was missing at the first attempt, an update may have added it since.
  if (source.state == Source::Loaded && !textures().find(path) && files::exists(path)) {
    source.state = Source::Queued;
    queue_.push_back(name);
  }
  if (isNew) {
    source.isSheet = isSheet;
    source.policy = policy;
    // If an icon finishes within load(), the new reference is not in the list yet. The check at
    // the end of this method then makes the call.
    if (isIcon(path)) load(name);
    else if (isUrgent) queue_.push_front(name);
    else queue_.push_back(name);
  }
  source.unusedSinceMs = NEVER;
  source.isFromOldMap = false;
  source.references.push_back(std::move(reference));
  if (source.state == Source::Loaded) callWaiting(source);
}

void SourceCacheManager::removeQuote(const Owner& owner, std::string_view path) {
  if (auto* source = findIn(sources_, path)) dropReference(owner, false, *source);
}

bool SourceCacheManager::dropReference(const Owner& owner, bool isForDisplay, Source& source) {
  auto& references = source.references;
  auto isDropped = [&](const Reference& reference) {
    // A new owner may get the address of a destroyed one, so the address alone does not identify a
    // reference; its life line must be alive too.
    return reference.owner == &owner && reference.isForDisplay == isForDisplay && reference.lifeLine.isAlive();
  };
  auto at = std::ranges::find_if(references, isDropped);
  if (at == references.end()) return false;
  references.erase(at);
  if (references.empty()) onUnused(source);
  return true;
}

void SourceCacheManager::onUnused(Source& source) {
  // For changeSceneAndFiveM the time stays NEVER until changeScene() sets it. Subtracting NEVER
  // from the current time gives a negative age, which exceeds no delay.
  if (source.policy != SourceStaticType::changeSceneAndFiveM) source.unusedSinceMs = ticks().currentTime();
}

void SourceCacheManager::changeScene() {
  // Also removes the references of destroyed owners, so that the loop below sees which pictures
  // are really unused.
  freeUnused();
  for (auto& [path, source] : sources_) {
    if (!source.references.empty()) continue;
    if (source.policy == SourceStaticType::changeSceneAndFiveM) source.unusedSinceMs = ticks().currentTime();
    else source.isFromOldMap = true;
  }
}

void SourceCacheManager::tick() {
  if (!queue_.empty()) {
    std::string next = std::move(queue_.front());
    queue_.pop_front();
    load(next);
  }
  freeUnused();
}

void SourceCacheManager::load(const std::string& path) {
  auto* queued = findIn(sources_, path);
  // A path that was freed and requested again can be in the queue twice; the second entry ends
  // here as well.
  if (!queued || queued->state != Source::Queued) return;  // freed while it waited
  queued->state = Source::Loading;
  loader::loadPicture(path, *this, [this, path](Ref<const Frame>) {
    auto* source = findIn(sources_, path);
    if (!source) return textures().release(path);  // no longer needed
    if (source->isSheet) frames().add(sheetDescriptionPath(path));
    // The frame passed in is not examined: Loaded means that the attempt is over, not that there
    // is a texture.
    source->state = Source::Loaded;
    callWaiting(*source);
  });
}

// Calls all waiting callbacks. Each may request further pictures or release its own.
void SourceCacheManager::callWaiting(Source& source) {
  // The search starts afresh after each call because a callback may change the list and invalidate
  // iterators. Emptying onLoaded beforehand makes each callback run once.
  while (true) {
    auto next = std::ranges::find_if(source.references, [](auto& reference) { return reference.onLoaded != nullptr; });
    if (next == source.references.end()) return;
    auto onLoaded = std::exchange(next->onLoaded, nullptr);
    if (next->lifeLine.isAlive()) onLoaded();
  }
}

void SourceCacheManager::freeUnused() {
  for (auto at = sources_.begin(); at != sources_.end();) {
    auto& [path, source] = *at;
    size_t removedCount = std::erase_if(source.references, [](const Reference& reference) { return !reference.lifeLine.isAlive(); });
    // Without the check of removedCount, the delay would start again at every sweep and never run
    // out.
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

// Example: a picture unused for 5 seconds is freed if all textures exceed 10 MiB, since 5000 >
// 4000, but otherwise stays for 3 minutes. Icons keep the long delay even above the limit.
bool SourceCacheManager::shouldDelete(std::string_view path, const Source& source) {
  if (source.policy == SourceStaticType::neverClear || !source.references.empty()) return false;
  if (source.policy == SourceStaticType::clearImmediately) return true;
  int64_t unusedMs = ticks().currentTime() - source.unusedSinceMs;
  bool isFreedEarly = textures().bytes() > MAX_RELAXED_BYTES && !isIcon(path);
  if (!isFreedEarly) return unusedMs > FREE_DELAY_MS;
  return unusedMs > (source.isFromOldMap ? OLD_MAP_FREE_DELAY_MS : EARLY_FREE_DELAY_MS);
}

int SourceCacheManager::quoteCount(std::string_view path) const {
  auto* source = findIn(sources_, path);
  return source ? static_cast<int>(source->references.size()) : 0;
}

bool SourceCacheManager::isLoaded(std::string_view path) const {
  auto* source = findIn(sources_, path);
  return source && source->state == Source::Loaded;
}
