#pragma once
// Loads picture files: icons of items immediately, all others in the background at an even pace. Counts the references to each picture,
// and frees the picture some time after the last reference was released.
//
//   globalManager.sourceCacheManager->setImage(icon, path); // usually through View::showPicture
//
// A reference belongs to a widget or another owner, and is released when its owner is destroyed.
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "data/static/world/source_static_type.h"
#include "engine/base/ref.h"

class Sprite;

class SourceCacheManager : public Owner {
 public:
  SourceCacheManager();

  // Shows the picture as soon as it is loaded. The latest call for a widget wins; an empty path clears the widget.
  void setImage(Sprite& widget, std::string_view path, SourceStaticType::Clear policy = SourceStaticType::clearFiveM,
                std::function<void()> onSet = {}, bool isUrgent = false);

  // Keeps a picture, or a sprite sheet with its frames, in memory for an owner. The policy of the first call for a path applies.
  void addQuote(Owner& owner, std::string_view path, std::function<void()> onLoaded = {},
                SourceStaticType::Clear policy = SourceStaticType::neverClear, bool isUrgent = false);
  void addPlist(Owner& owner, std::string_view path, std::function<void()> onLoaded = {},
                SourceStaticType::Clear policy = SourceStaticType::neverClear);
  void removeQuote(const Owner& owner, std::string_view path);  // releases one reference before its owner is destroyed
  void changeScene();                                           // to be called after the player has entered another map

  int quoteCount(std::string_view path) const;
  bool isLoaded(std::string_view path) const;

 private:
  static constexpr int64_t NEVER = INT64_MAX;
  struct Reference {
    const Owner* owner;
    LifeLine lifeLine;
    bool isForDisplay;               // whether setImage() made this reference; a widget has at most one of these
    std::function<void()> onLoaded;  // empty once the picture has been loaded
  };
  struct Source {
    enum State { Queued, Loading, Loaded } state = Queued;
    bool isSheet = false;
    SourceStaticType::Clear policy = SourceStaticType::neverClear;
    std::vector<Reference> references;
    int64_t unusedSinceMs = NEVER;  // when the delay before freeing began; NEVER = it has not begun
    bool isFromOldMap = false;      // it was already unused when the player left the map
  };

  void addReference(std::string_view path, bool isSheet, Reference reference, SourceStaticType::Clear policy, bool isUrgent);
  static bool dropReference(const Owner& owner, bool isForDisplay, Source& source);
  static void onUnused(Source& source);
  void tick();
  void load(const std::string& path);
  static void callWaiting(Source& source);
  void freeUnused();
  static bool shouldDelete(std::string_view path, const Source& source);

  std::map<std::string, Source, std::less<>> sources_;
  std::deque<std::string> queue_;
};
