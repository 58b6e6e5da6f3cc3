#pragma once
// A write-back cache for saved records of one kind, with one record for each owner. Records are loaded on first use, and written if they
// have changed.
#include <map>
#include <set>

#include "sandbox/server/record_format.h"

namespace sandbox {

class Store;

class BaseRecordCache {
 public:
  BaseRecordCache(Store& store, std::string name);
  BaseRecordCache(const BaseRecordCache&) = delete;
  virtual ~BaseRecordCache();
  void save();
  std::vector<int64_t> owners();  // of all stored records

 protected:
  std::string load(int64_t owner);  // empty if there is no record
  void markSaved(int64_t owner) { savedBytes_[owner] = serialize(owner); }
  virtual std::string serialize(int64_t owner) const = 0;
  std::set<int64_t> accessedOwners_;  // since the last save()

 private:
  Store& store_;
  std::string name_;
  std::map<int64_t, std::string> savedBytes_;
};

template <class Record>
class RecordCache : public BaseRecordCache {
 public:
  using BaseRecordCache::BaseRecordCache;
  // Do not keep the reference for a later step: after each step, only the records requested in it are checked for changes.
  Record& operator[](int64_t owner) {
    accessedOwners_.insert(owner);
    return find(owner);
  }
  const Record& read(int64_t owner) { return find(owner); }  // read-only and cheaper, for hooks that run often

 private:
  Record& find(int64_t owner) {
    auto [entry, isNew] = records_.try_emplace(owner);
    if (isNew) {
      RecordReader(load(owner)).field(entry->second);
      markSaved(owner);
    }
    return entry->second;
  }
  std::string serialize(int64_t owner) const override {
    RecordWriter out;
    out.field(records_.at(owner));
    return std::move(out.bytes);
  }
  std::map<int64_t, Record> records_;
};

}  // namespace sandbox
