#pragma once
// Pictures from files: loaded in the background at an even pace, icons of items at once, counted, and freed once nobody shows them any
// more.
//
//   globalManager.sourceCacheManager->setImage(icon, path); // usually through View::picture
//
// A reference belongs to a widget or another owner and ends with it.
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

  // Shows the picture once it is there, at once when it already is. The last call for a widget wins; "" empties it.
  void setImage(Sprite& widget, std::string_view path, SourceStaticType::Clear policy = SourceStaticType::clearFiveM,
                std::function<void()> onSet = {}, bool urgent = false);

  // Keeps a picture for its owner, or a whole sheet with its frames. The policy of the first call for a path holds.
  void addQuote(Owner& owner, std::string_view path, std::function<void()> loaded = {},
                SourceStaticType::Clear policy = SourceStaticType::neverClear, bool urgent = false);
  void addPlist(Owner& owner, std::string_view path, std::function<void()> loaded = {},
                SourceStaticType::Clear policy = SourceStaticType::neverClear);
  void removeQuote(const Owner& owner, std::string_view path);  // one reference, before its owner ends
  void changeScene();                                           // the player came to another map

  int quoteCount(std::string_view path) const;
  bool loaded(std::string_view path) const;

 private:
  static constexpr int64_t NEVER = INT64_MAX;
  struct Quote {
    const Owner* owner;
    LifeLine line;
    bool shown;                    // by setImage: at most one a widget
    std::function<void()> loaded;  // waits for the picture
  };
  struct Source {
    enum State { Queued, Loading, Loaded } state = Queued;
    bool sheet = false;
    SourceStaticType::Clear policy = SourceStaticType::neverClear;
    int64_t unusedSince = NEVER;  // when its time to go began to run
    std::vector<Quote> quotes;
  };

  void quote(std::string_view path, bool sheet, Quote quote, SourceStaticType::Clear policy, bool urgent);
  static bool drop(const Owner& owner, bool shown, Source& source);
  static void unused(Source& source);
  void tick();
  void load(const std::string& path);
  void arrived(const std::string& path);
  void sweep();
  static bool shouldDelete(std::string_view path, const Source& source);

  std::map<std::string, Source, std::less<>> sources_;
  std::deque<std::string> queue_;
  bool resting_ = false;  // works on every second frame
};
