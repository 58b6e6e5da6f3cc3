/*
 * Opens the first library in a list of names that loads, and looks up functions in it. After one
 * failure whole_ stays false, and further lookups return nullptr without searching or logging.
 */
#include "engine/base/late_library.h"

#include <dlfcn.h>

#include <string>

#include "engine/base/log.h"

LateLibrary::LateLibrary(std::initializer_list<const char*> names) {
  for (const char* name : names)
    if (!handle_) handle_ = dlopen(name, RTLD_NOW);
  whole_ = handle_ != nullptr;
  // Reads the first name, so the list must not be empty.
  if (!whole_) logLine(std::string("cannot load ") + *names.begin());
}

void* LateLibrary::find(const char* function) {
  if (!whole_) return nullptr;
  void* address = dlsym(handle_, function);
  whole_ = address != nullptr;
  if (!whole_) logLine(std::string("a library lacks ") + function);
  return address;
}
