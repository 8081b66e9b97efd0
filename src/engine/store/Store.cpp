#include "engine/store/Store.h"

bool SavedValues::Has(std::string_view) const { return false; }
void SavedValues::Delete(std::string_view) {}
std::optional<SavedValue> SavedValues::Find(std::string_view) const { return {}; }
void SavedValues::Put(std::string_view, const SavedValue&) {}
bool SavedValues::Refuse(std::string_view) const { return false; }

Store::Store(const std::filesystem::path&) { store_ = this; }
Store::~Store() = default;
SavedValues Store::File(std::string name) {
    SavedValues file;
    file.store_ = this;
    file.file_ = std::move(name);
    return file;
}
bool Store::HasFile(std::string_view) const { return false; }
void Store::DeleteFile(std::string_view) {}
bool Store::SaveTogether(const std::function<void()>& save) {
    save();
    return true;
}
