// Nothing in the game uses this: take Rows (ui/rows.h) or Object::instantiate.
//
// Copies of one template that are used again, under one parent:
//
//   InGameObjectPool<Coin> coins(&board, coinTemplate);
//   co_await coins.preload(20, 2);
//   engine::Ref<Coin> coin = coins.rent();
//   coins.giveBack(coin);
#pragma once

#include "engine/object_pool.h"

template <class T>
class InGameObjectPool : public engine::ObjectPool<T> {
 public:
  InGameObjectPool(engine::Object* parent, const engine::Object& original)
      : parent_(parent), original_(&original) {}

 protected:
  engine::Ref<T> createInstance() override {
    return original_ ? original_->instantiate(parent_.get()).template get<T>() : engine::Ref<T>();
  }

 private:
  engine::Ref<engine::Object> parent_;
  engine::Ref<const engine::Object> original_;
};
