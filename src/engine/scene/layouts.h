#pragma once
// Creates screens from JSON descriptions. Each file is read and parsed only once.
#include <string>
#include <string_view>

#include "engine/scene/widget.h"

class Layouts {
 public:
  Ref<Widget> make(std::string_view path);                   // logs a broken or missing file and returns an empty layout
  bool load(std::string_view path);                          // parses the file in advance; false if it is broken or missing
  bool parse(std::string_view path, std::string_view json);  // parses a text from memory, for example in tests
  void parseLater(std::string_view path, std::string json);  // keeps a text, which is parsed when its layout is first made
  void forget(std::string_view path);
  // Calls `handler` for each layout that is made. The automatic tour of all screens uses this.
  void onMade(std::function<void(std::string_view path, Widget& root)> handler) { onMade_ = std::move(handler); }

 private:
  Handler<std::string_view, Widget&> onMade_;
};
Layouts& layouts();
