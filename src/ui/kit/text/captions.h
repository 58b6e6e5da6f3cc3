// Sets the fixed texts of a screen: setCaptions(*this, {{"titleLabel", "VipPanel.text1"}, {"okBtn", Word::ok}});
#pragma once
#include <initializer_list>
#include <string_view>
#include <utility>

#include "core/texts.h"
#include "ui/kit/view.h"

inline void setCaptions(View& view, std::initializer_list<std::pair<std::string_view, std::string_view>> keysByChild) {
  for (auto [child, key] : keysByChild) view.set(child, texts(key));
}
