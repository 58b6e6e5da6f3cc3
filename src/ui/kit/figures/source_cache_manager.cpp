#include "ui/kit/figures/source_cache_manager.h"

#include <algorithm>

#include "core/ticks.h"
#include "engine/scene/loader.h"
#include "engine/scene/sprite.h"
#include "engine/services/files.h"

namespace {
constexpr int64_t UNUSED_MS = 180000;
constexpr size_t CROWDED_BYTES = 10 << 20;  // total size of all pictures above which unused ones are freed earlier
constexpr int64_t UNUSED_WHEN_CROWDED_MS = 4000;
// Replaces UNUSED_WHEN_CROWDED_MS after a change of map: short, so that the figures of two maps are not in memory together, but long enough
// for the hero's pictures to be requested again.
constexpr int64_t LEFT_BEHIND_MS = 400;

// A window shows dozens of item icons, each of only a few kilobytes. They are loaded without waiting for other pictures, and are kept
// longer because the next window needs them again.
bool isIcon(std::string_view path) { return path.starts_with("res/image/goods/"); }

std::string descriptionOf(const std::string& sheet) { return sheet.substr(0, sheet.rfind('.')) + ".json"; }
}  // namespace

SourceCacheManager::SourceCacheManager() { ticks().addTick(&SourceCacheManager::tick, this); }

void SourceCacheManager::setImage(Sprite& widget, std::string_view path, SourceStaticType::Clear policy, std::function<void()> onSet,
                                  bool urgent) {
  for (auto& [old, source] : sources_)
    if (drop(widget, true, source)) break;
  if (path.empty()) return widget.file("");
  auto show = [&widget, path = std::string(path), onSet = std::move(onSet)] {
    widget.file(path);
    if (onSet) onSet();
  };
  quote(path, false, {&widget, widget.lifeLine(), true, std::move(show)}, policy, urgent);
}

void SourceCacheManager::addQuote(Owner& owner, std::string_view path, std::function<void()> loaded, SourceStaticType::Clear policy,
                                  bool urgent) {
  quote(path, false, {&owner, owner.lifeLine(), false, std::move(loaded)}, policy, urgent);
}

void SourceCacheManager::addPlist(Owner& owner, std::string_view path, std::function<void()> loaded, SourceStaticType::Clear policy) {
  quote(path, true, {&owner, owner.lifeLine(), false, std::move(loaded)}, policy, false);
}

void SourceCacheManager::quote(std::string_view path, bool sheet, Quote quote, SourceStaticType::Clear policy, bool urgent) {
  auto at = sources_.find(path);
  bool fresh = at == sources_.end();
  if (fresh) at = sources_.try_emplace(std::string(path)).first;
  auto& [name, source] = *at;
  // If the file was missing at the first attempt, an update may have added it since.
  if (source.state == Source::Loaded && !textures().find(path) && files::exists(path)) {
    source.state = Source::Queued;
    queue_.push_back(name);
  }
  if (fresh) {
    source.sheet = sheet;
    source.policy = policy;
    if (isIcon(path)) load(name);
    else urgent ? queue_.push_front(name) : queue_.push_back(name);
  }
  source.unusedSince = NEVER;
  source.quotes.push_back(std::move(quote));
  if (source.state == Source::Loaded) arrived(name);
}

void SourceCacheManager::removeQuote(const Owner& owner, std::string_view path) {
  if (auto at = sources_.find(path); at != sources_.end()) drop(owner, false, at->second);
}

bool SourceCacheManager::drop(const Owner& owner, bool shown, Source& source) {
  auto& quotes = source.quotes;
  auto at = std::find_if(quotes.begin(), quotes.end(),
                         [&](const Quote& quote) { return quote.owner == &owner && quote.shown == shown && quote.line.alive(); });
  if (at == quotes.end()) return false;
  quotes.erase(at);
  if (quotes.empty()) unused(source);
  return true;
}

void SourceCacheManager::unused(Source& source) {
  if (source.policy != SourceStaticType::changeSceneAndFiveM) source.unusedSince = ticks().currentTime();
}

void SourceCacheManager::changeScene() {
  sweep();
  for (auto& [path, source] : sources_) {
    if (!source.quotes.empty()) continue;
    if (source.policy == SourceStaticType::changeSceneAndFiveM) source.unusedSince = ticks().currentTime();
    else source.unusedSince -= UNUSED_WHEN_CROWDED_MS - LEFT_BEHIND_MS;
  }
}

void SourceCacheManager::tick() {
  resting_ = !resting_;
  if (resting_) return;
  if (!queue_.empty()) {
    std::string next = std::move(queue_.front());
    queue_.pop_front();
    load(next);
  }
  sweep();
}

void SourceCacheManager::load(const std::string& path) {
  auto at = sources_.find(path);
  if (at == sources_.end() || at->second.state != Source::Queued) return;  // freed while it waited
  at->second.state = Source::Loading;
  loader::picture(path, *this, [this, path](Ref<const Frame>) {
    auto source = sources_.find(path);
    if (source == sources_.end()) return textures().release(path);  // no longer needed
    if (source->second.sheet) frames().add(descriptionOf(path));
    source->second.state = Source::Loaded;
    arrived(path);
  });
}

// Calls all waiting callbacks. Each may request further pictures or release its own.
void SourceCacheManager::arrived(const std::string& path) {
  auto waiting = [](const Quote& quote) { return quote.loaded != nullptr; };
  auto& quotes = sources_.find(path)->second.quotes;
  for (auto next = quotes.begin(); (next = std::find_if(quotes.begin(), quotes.end(), waiting)) != quotes.end();) {
    auto loaded = std::exchange(next->loaded, nullptr);
    if (next->line.alive()) loaded();
  }
}

void SourceCacheManager::sweep() {
  for (auto at = sources_.begin(); at != sources_.end();) {
    auto& [path, source] = *at;
    if (std::erase_if(source.quotes, [](const Quote& quote) { return !quote.line.alive(); }) && source.quotes.empty()) unused(source);
    if (!shouldDelete(path, source)) {
      ++at;
      continue;
    }
    if (source.sheet) frames().remove(descriptionOf(path));
    textures().release(path);
    at = sources_.erase(at);
  }
}

bool SourceCacheManager::shouldDelete(std::string_view path, const Source& source) {
  if (source.policy == SourceStaticType::neverClear || !source.quotes.empty()) return false;
  if (source.policy == SourceStaticType::clearImmediately) return true;
  bool early = textures().bytes() > CROWDED_BYTES && !isIcon(path);
  return ticks().currentTime() - source.unusedSince > (early ? UNUSED_WHEN_CROWDED_MS : UNUSED_MS);
}

int SourceCacheManager::quoteCount(std::string_view path) const {
  auto at = sources_.find(path);
  return at == sources_.end() ? 0 : static_cast<int>(at->second.quotes.size());
}

bool SourceCacheManager::loaded(std::string_view path) const {
  auto at = sources_.find(path);
  return at != sources_.end() && at->second.state == Source::Loaded;
}
