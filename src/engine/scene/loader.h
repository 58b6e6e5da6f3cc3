#pragma once
// Reads files in the background; the answer always comes, in a later step and never inside the call.
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/ref.h"
#include "engine/draw/textures.h"

namespace loader {
void bytes(std::string_view path, Owner& owner, std::function<void(std::optional<std::string>)> done);
void picture(std::string_view path, Owner& owner, std::function<void(Ref<const Frame>)> done);  // none after a failure
// The layouts and sheets of a list: {"layouts": [...], "sheets": [...]}, names below `folder`.
void preload(std::string_view folder, std::string_view list, Owner& owner, std::function<void()> done);
}  // namespace loader
