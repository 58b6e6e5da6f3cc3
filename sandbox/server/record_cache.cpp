/*
 * Finds changed records by comparing bytes: save() serializes the records accessed since the last
 * save and writes those that differ from what was last saved. A cache registers with its store
 * under its name, so the store must outlive it.
 */
#include "sandbox/server/record_cache.h"

#include <utility>

#include "sandbox/server/store.h"

namespace sandbox {

BaseRecordCache::BaseRecordCache(Store& store, std::string name) : store_(store), name_(std::move(name)) { store_.addCache(name_, *this); }
BaseRecordCache::~BaseRecordCache() { store_.removeCache(name_); }

std::string BaseRecordCache::load(int64_t owner) { return store_.record(name_, owner); }

void BaseRecordCache::save() {
  for (auto owner : std::exchange(accessedOwners_, {})) {
    auto bytes = serialize(owner);
    if (bytes == savedBytes_[owner]) continue;
    store_.write(name_, owner, bytes);
    savedBytes_[owner] = std::move(bytes);
  }
}

std::vector<int64_t> BaseRecordCache::owners() {
  auto stored = store_.owners(name_);
  std::set<int64_t> owners(stored.begin(), stored.end());
  // Adds owners whose new or changed records have not reached the store yet.
  for (auto owner : accessedOwners_)
    if (serialize(owner) != savedBytes_[owner]) owners.insert(owner);
  return {owners.begin(), owners.end()};
}

}  // namespace sandbox
