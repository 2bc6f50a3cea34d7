#pragma once

#include "framework/collection.h"

// Returns a new record for each model, in the same order.
template <class Model>
auto GetNewInstances(const std::vector<Model*>& models) {
    std::vector<decltype(models.front()->GetNewInstance())> records;
    for (Model* model : models) {
        if (model) records.push_back(model->GetNewInstance());
    }
    return records;
}

// A shared list that starts out with every model. No feature uses one yet: `AllAssets<Model>()` returns the
// same.
template <class Model>
class ModelListSO : public CollectionSO<Model*> {
public:
    void Complete() override {
        if (!this->HasInstances()) this->SetInstances(AllAssets<Model>());
    }
};

// A list that starts out with one record for every model, in the order of the content files.
template <class Record>
class InstanceListSO : public CollectionSO<std::shared_ptr<Record>> {
public:
    void Complete() override {
        if (!this->HasInstances())
            this->SetInstances(GetNewInstances(AllAssets<typename Record::ModelType>()));
    }
};
