#pragma once
// Screens described in JSON: parsed once, then copied without touching file or parser.
#include <string>
#include <string_view>

#include "engine/scene/widget.h"

class Layouts {
 public:
  Ref<Widget> make(std::string_view path);                   // a broken or missing one: logged, an empty layout
  bool load(std::string_view path);                          // parses ahead; false = broken or missing
  bool parse(std::string_view path, std::string_view json);  // from memory: tests and fuzzers
  void keep(std::string_view path, std::string json);        // to be parsed when it is first made
  void forget(std::string_view path);
  void onMade(std::function<void(std::string_view path, Widget& root)> heard) { onMade_ = std::move(heard); }  // for the tour

 private:
  Handler<std::string_view, Widget&> onMade_;
};
Layouts& layouts();
