#include "engine/base/late_library.h"

#include <SDL_loadso.h>

#include <string>

#include "engine/base/log.h"

LateLibrary::LateLibrary(std::initializer_list<const char*> names) {
  for (const char* name : names)
    if (!handle_) handle_ = SDL_LoadObject(name);
  whole_ = handle_ != nullptr;
  if (!whole_) logLine(std::string("cannot load ") + *names.begin());
}

void* LateLibrary::find(const char* function) {
  if (!whole_) return nullptr;
  void* address = SDL_LoadFunction(handle_, function);
  whole_ = address != nullptr;
  if (!whole_) logLine(std::string("a library lacks ") + function);
  return address;
}
