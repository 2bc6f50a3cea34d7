#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/content/asset.h"
#include "engine/objects/object.h"

class Camera;
class Painter;

// Draws `size` pixels on a transparent ground and writes them as a PNG file, making its folder if need be.
// False: there is no new file, and the log says why.
bool WriteSnapshot(const std::string& filePath, Vec2 size, const std::function<void(Painter&)>& draw);

struct SnapshotData {};

// An asset that offers itself to be photographed.
class ISnapshoteable {
public:
    SnapshotData snapshotData;

    virtual Template GetSnapshotObject() const = 0;
    virtual std::string GetSprite() const = 0;
    virtual void SetSprite(const std::string& sprite) = 0;
    virtual std::string GetName() const = 0;
    virtual Asset& GetDataAsset() = 0;

protected:
    ~ISnapshoteable() = default;
};

class ISnapshoteableTargetsSO : public Asset {
public:
    std::vector<Asset*> targets;

    std::vector<ISnapshoteable*> GetSnapshotables() const;  // the others are left out
    void Fields(FieldList& fields) override;
};

// Photographs things of the world, one at a time and each alone.
//
// The name "Assets/Snapshots/Rifle" writes Snapshots/Rifle.png in the data folder, and answers
// "Assets/Snapshots/Rifle.png". The answer is empty when nothing could be written.
class SnapshotManager : public Component {
public:
    Ref<Camera> camera;
    int xResolution = 512, yResolution = 512;
    Ref<Object> _targetParent;

    std::string SpawnAndTakeSnapshot(const Template& buildingAvatar, const std::string& snapshotPath);
    std::string TakeASnanpshot(Object& spawnedObject, const std::string& snapshotPath);
    std::string DoSnapshot(Object& object, Object& targetParent, const Camera& camera,
                           std::string newFileName) const;

    // The highest corner of all that the object draws, in the world; its own place if nothing is higher.
    static Vec3 GetHighestMeshPoint(const Object& target);
};
