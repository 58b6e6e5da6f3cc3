#pragma once
// A shared library that is loaded when it is first needed. Merely linking one costs megabytes and time at every start, and most
// sessions download and unpack nothing.
//
//   struct Zip : LateLibrary {
//     Zip() : LateLibrary({"libzip.so.5", "libzip.so.4"}) {}
//     LATE_FUNCTION(zip_open);
//   };
#include <initializer_list>

class LateLibrary {
 public:
  explicit LateLibrary(std::initializer_list<const char*> names);  // takes the first that exists; it stays loaded
  bool whole() const { return whole_; }                            // false: call none of its functions; the log says why

 protected:
  void* find(const char* function);

 private:
  void* handle_ = nullptr;
  bool whole_ = false;
};

#define LATE_FUNCTION(name) decltype(&::name) name = reinterpret_cast<decltype(&::name)>(find(#name))
