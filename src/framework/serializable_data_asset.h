#pragma once

#include "engine/content/content.h"

// Base of all models and collections: an asset that saved JSON can name by its guid.
class SerializableDataAsset : public Asset {
public:
    // Unless its file gives another one, the guid is made of class and name, so it stays the same for ever.
    std::string GetGuid() const { return _guid.empty() ? GetClassName(typeid(*this)) + "/" + ID : _guid; }

    void Fields(FieldList& fields) override { fields("_guid", _guid); }

private:
    std::string _guid;
};
