#pragma once

#include "engine/content/content.h"

// The base of `ModelSO` and `CollectionSO`: an asset that JSON can name by its guid.
class SerializableDataAsset : public Asset {
public:
    // Unless its file gives another one, the guid is made of the class and the ID.
    std::string GetGuid() const { return _guid.empty() ? GetClassName(typeid(*this)) + "/" + ID : _guid; }

    void Fields(FieldList& fields) override { fields("_guid", _guid); }

private:
    std::string _guid;
};
