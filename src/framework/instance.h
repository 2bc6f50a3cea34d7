#pragma once

#include <memory>
#include <string>

#include "engine/content/field_list.h"
#include "framework/serializable_data_asset.h"

// Player records and the models they are made from.
//
//     class GearInstance;
//     class GearSO : public ModelSO<GearInstance> {          // made by designers, one asset per gear
//     public:
//         float damage = 1;
//         void Fields(FieldList& fields) override;           // ModelSO::Fields(fields) first
//     };
//     class GearInstance : public Instance<GearSO> {         // what the player owns
//     public:
//         int level = 1;
//     };
//     struct GearInstanceListSO : CollectionSO<std::shared_ptr<GearInstance>> {};   // see collection.h
//
//     std::shared_ptr<GearInstance> gear = FindAsset<GearSO>("rifle_3")->GetNewInstance();
//     gear->GetModel()->damage;

// A record that can be told apart from all others while the game runs. The codec does not save the `uid`.
class IUniqueIdentified : public Tracked {
public:
    std::string uid = "0";  // "0" until `UID` creates one

    // Returns the `uid`, and creates it first if necessary.
    const std::string& UID();
    void InitializeUID() { UID(); }
};

class IModel;

// The base of every `Instance`, whatever its model.
class IInstance : public IUniqueIdentified {
protected:
    IInstance() { InitializeUID(); }
    IModel* _model = nullptr;  // lives for the whole run
};

template <class Model>
class Instance : public IInstance {
public:
    using ModelType = Model;

    Instance() = default;
    explicit Instance(Model* model) { _model = model; }

    Model* GetModel() const { return static_cast<Model*>(_model); }
    template <class Other>
    Other* GetModel() const {
        return dynamic_cast<Other*>(_model);
    }
    void SetModel(Model* model) { _model = model; }

    void Fields(FieldList& fields) {
        fields("uid", uid);
        Model* model = GetModel();
        fields("_model", model);
        _model = model;
    }
};

// The base of every `ModelSO`, whatever its records.
class IModel : public SerializableDataAsset {
public:
    // Creates a new record of this model.
    std::shared_ptr<IInstance> GetNewInstance() { return GetNewRecord(); }

private:
    virtual std::shared_ptr<IInstance> GetNewRecord() = 0;
};

template <class Record>
class ModelSO : public IModel {
public:
    // Creates a record without a model. Override this to give new records their first values.
    virtual std::shared_ptr<Record> GetInstance() { return std::make_shared<Record>(); }
    std::shared_ptr<Record> SetupModel(std::shared_ptr<Record> record) {
        record->SetModel(static_cast<typename Record::ModelType*>(this));
        return record;
    }
    // Always use this function to create a record of a model.
    std::shared_ptr<Record> GetNewInstance() { return SetupModel(GetInstance()); }

private:
    std::shared_ptr<IInstance> GetNewRecord() override { return GetNewInstance(); }
};
