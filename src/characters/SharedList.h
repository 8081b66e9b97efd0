// A list that several bodies of one person can have in common. A copy is a list of its own, until
// it is told to share.
#pragma once

#include <memory>
#include <vector>

template <class T> class SharedList {
public:
    SharedList() : SharedList(0) {}
    explicit SharedList(size_t size) : list_(std::make_shared<std::vector<T>>(size)) {}
    SharedList(const SharedList& other) : list_(std::make_shared<std::vector<T>>(*other.list_)) {}
    SharedList& operator=(const SharedList& other) {
        list_ = std::make_shared<std::vector<T>>(*other.list_);
        return *this;
    }
    void ShareWith(const SharedList& other) { list_ = other.list_; }

    std::vector<T>& operator*() const { return *list_; }
    std::vector<T>* operator->() const { return list_.get(); }
    T& operator[](size_t i) const { return (*list_)[i]; }
    size_t size() const { return list_->size(); }
    auto begin() const { return list_->begin(); }
    auto end() const { return list_->end(); }

private:
    std::shared_ptr<std::vector<T>> list_;
};
