#pragma once
// Types that control how long objects live: counted references, owners, and weak references.
#include <cstddef>
#include <type_traits>
#include <utility>

// Tells whether an Owner is still alive. Exists until the Owner and all its LifeLines are gone.
class Life {
 public:
  void retain() { ++references_; }
  void release() {
    if (--references_ == 0) delete this;
  }
  bool isAlive() const { return alive_; }
  void end() { alive_ = false; }

 private:
  int references_ = 1;
  bool alive_ = true;
};

// Refers to a Life. isAlive() is false from the moment the owner is disposed of or destroyed.
class LifeLine {
 public:
  LifeLine() = default;
  explicit LifeLine(Life* life) : life_(life) {
    if (life_) life_->retain();
  }
  LifeLine(const LifeLine& other) : LifeLine(other.life_) {}
  LifeLine(LifeLine&& other) noexcept : life_(std::exchange(other.life_, nullptr)) {}
  LifeLine& operator=(LifeLine other) noexcept {
    std::swap(life_, other.life_);
    return *this;
  }
  ~LifeLine() {
    if (life_) life_->release();
  }
  bool isAlive() const { return life_ && life_->isAlive(); }

 private:
  Life* life_ = nullptr;
};

// Base class of objects that ask for callbacks. When an owner is disposed of or destroyed, its callbacks, listeners and ticks are dropped.
class Owner {
 public:
  Owner() = default;
  Owner(const Owner&) {}
  Owner& operator=(const Owner&) { return *this; }
  ~Owner() {
    endLife();
    if (life_) life_->release();
  }
  LifeLine lifeLine() const {
    if (!life_) {
      life_ = new Life;
      if (ended_) life_->end();
    }
    return LifeLine(life_);
  }
  bool hasEnded() const { return ended_; }

 protected:
  void endLife() {
    ended_ = true;
    if (life_) life_->end();
  }

 private:
  mutable Life* life_ = nullptr;
  bool ended_ = false;
};

// Base class of data objects and scene nodes that are held by Ref. Create them with make<T>(...), never on the stack.
class RefCounted {
 public:
  RefCounted() = default;
  RefCounted(const RefCounted&) {}
  RefCounted& operator=(const RefCounted&) { return *this; }
  virtual ~RefCounted() = default;
  void retain() const { ++count_; }
  void release() const {
    if (--count_ == 0) const_cast<RefCounted*>(this)->onUnreferenced();
  }

 protected:
  virtual void onUnreferenced() { delete this; }  // nodes override this, to be deleted only at the end of the frame

 private:
  mutable int count_ = 1;  // the reference that make() returns
};

template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object) {
    if (object_) object_->retain();
  }
  Ref(T& object) : Ref(&object) {}
  Ref(const Ref& other) : Ref(other.object_) {}
  Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ref<U>& other) : Ref(other.get()) {}
  ~Ref() {
    if (object_) object_->release();
  }
  Ref& operator=(Ref other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }

  T* get() const { return object_; }
  T& operator*() const { return *object_; }
  T* operator->() const { return object_; }
  explicit operator bool() const { return object_ != nullptr; }
  friend bool operator==(const Ref& a, const Ref& b) { return a.object_ == b.object_; }
  friend bool operator==(const Ref& a, const T* b) { return a.object_ == b; }

  static Ref adopt(T* object) {
    Ref ref;
    ref.object_ = object;
    return ref;
  }

 private:
  T* object_ = nullptr;
};

template <class T, class... Args>
Ref<T> make(Args&&... args) {
  return Ref<T>::adopt(new T(std::forward<Args>(args)...));
}

// A reference that does not keep its object alive. It reads as nullptr after dispose(), and when nobody holds the object any more.
template <class T>
class WeakRef {
 public:
  WeakRef() = default;
  WeakRef(T* object) : object_(object) {
    if (object) lifeLine_ = object->lifeLine();
  }
  WeakRef(T& object) : WeakRef(&object) {}
  WeakRef(const Ref<T>& object) : WeakRef(object.get()) {}
  T* get() const { return lifeLine_.isAlive() ? object_ : nullptr; }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  explicit operator bool() const { return get() != nullptr; }

 private:
  T* object_ = nullptr;
  LifeLine lifeLine_;
};
