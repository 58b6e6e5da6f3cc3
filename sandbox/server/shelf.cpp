/*
 * Saves records of one kind through the store, one for each owner, and skips those whose bytes
 * equal the last saved ones. Construction registers the shelf and destruction removes it, so the
 * store must outlive it.
 */
#include "sandbox/server/shelf.h"

#include <utility>

#include "sandbox/server/store.h"

namespace sandbox {

BaseShelf::BaseShelf(Store& store, std::string name) : store_(store), name_(std::move(name)) { store_.addShelf(name_, *this); }
BaseShelf::~BaseShelf() { store_.removeShelf(name_); }

std::string BaseShelf::load(int64_t owner) { return store_.record(name_, owner); }

void BaseShelf::save() {
  // The set is emptied first, so the next save() looks only at owners accessed after this one.
  for (auto owner : std::exchange(accessedOwners_, {})) {
    auto bytes = serialize(owner);
    if (bytes == savedBytes_[owner]) continue;
    store_.write(name_, owner, bytes);
    savedBytes_[owner] = std::move(bytes);
  }
}

std::vector<int64_t> BaseShelf::owners() {
  auto stored = store_.owners(name_);
  std::set<int64_t> owners(stored.begin(), stored.end());
  for (auto owner : accessedOwners_)
    if (serialize(owner) != savedBytes_[owner]) owners.insert(owner);
  return {owners.begin(), owners.end()};
}

}  // namespace sandbox
