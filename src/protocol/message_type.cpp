#include "protocol/message_type.h"

#include <cstdio>
#include <cstdlib>
#include <map>

#include "protocol/message_list.h"

namespace {
const char* listedName(int type) {
  switch (type) {  // two messages with one number do not compile
#define MESSAGE(name, number) \
  case number: return #name;
#include "protocol/message_types.def"
#undef MESSAGE
  }
  return nullptr;
}

std::map<int, const char*>& addedNames() {
  static std::map<int, const char*> names;
  return names;
}

std::vector<int>& knownTypes() {
  static std::vector<int> types{
#define MESSAGE(name, number) number,
#include "protocol/message_types.def"
#undef MESSAGE
  };
  return types;
}
}  // namespace

std::string messageName(int type) {
  if (const char* name = listedName(type)) return name;
  auto added = addedNames().find(type);
  return added != addedNames().end() ? added->second : std::to_string(type);
}

const std::vector<int>& allMessageTypes() { return knownTypes(); }

bool addMessageType(int number, const char* name) {
  if (listedName(number) || !addedNames().emplace(number, name).second) {
    std::fprintf(stderr, "%s has the number of %s\n", name, messageName(number).c_str());
    std::abort();
  }
  knownTypes().push_back(number);
  return true;
}
