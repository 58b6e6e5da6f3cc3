#pragma once
// Pictures and sheets of a test's own.
#include <SDL_image.h>

#include "engine/draw/textures.h"
#include "tests/support/folder.h"

// A folder with pictures and sheets, forgotten at the end.
class Pictures : public TestFolder {
 public:
  Pictures() { files::folders(*this / "", ""); }
  ~Pictures() {
    for (const std::string& name : files::list("")) textures().release(name);
    frames().looseFolder("");
  }
  void picture(const char* name, int w, int h, uint32_t argb) {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, w, h, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_FillRect(surface, nullptr, argb);
    IMG_SavePNG(surface, (*this / name).c_str());
    SDL_FreeSurface(surface);
  }
  void text(const char* name, std::string_view content) { files::writeWhole(*this / name, content); }
};
