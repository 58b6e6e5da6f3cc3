#pragma once
// Reads files in the background. `done` is always called later, not during the call that requests the file, and also after a failure.
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/ref.h"
#include "engine/draw/textures.h"

namespace loader {
void readFile(std::string_view path, Owner& owner, std::function<void(std::optional<std::string>)> done);
void loadPicture(std::string_view path, Owner& owner, std::function<void(Ref<const Frame>)> done);  // nullptr after a failure
// Loads the layouts and sheets of a list: {"layouts": [...], "sheets": [...]}. The names in it are relative to `folder`.
void preload(std::string_view folder, std::string_view list, Owner& owner, std::function<void()> done);
}  // namespace loader
