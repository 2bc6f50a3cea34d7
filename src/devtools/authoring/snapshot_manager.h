#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/content/asset.h"
#include "engine/objects/object.h"

class Camera;
class Painter;

// Draws a picture of this size in pixels on a transparent background, and writes it as a PNG file. Makes the
// folder if necessary. Returns false if no new file was written; the log says why.
bool WriteSnapshot(const std::string& filePath, Vec2 size, const std::function<void(Painter&)>& draw);

struct SnapshotData {};

// An asset of which snapshots can be taken. There are none yet: the builders call `WriteSnapshot`.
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

    std::vector<ISnapshoteable*> GetSnapshotables() const;  // skips all other targets
    void Fields(FieldList& fields) override;
};

// Takes snapshots of objects in the world, one at a time, with nothing else in the picture. No tool uses this
// yet.
//
// For the path "Assets/Snapshots/Rifle", writes Snapshots/Rifle.png in the data folder and returns
// "Assets/Snapshots/Rifle.png". Returns an empty text if nothing could be written.
class SnapshotManager : public Component {
public:
    Ref<Camera> camera;
    int xResolution = 512, yResolution = 512;
    Ref<Object> _targetParent;

    std::string SpawnAndTakeSnapshot(const Template& buildingAvatar, const std::string& snapshotPath);
    std::string TakeASnanpshot(Object& spawnedObject, const std::string& snapshotPath);
    std::string DoSnapshot(Object& object, Object& targetParent, const Camera& camera,
                           std::string newFileName) const;

    // Returns the highest point that the object draws in the world, or its own place if nothing is higher.
    static Vec3 GetHighestMeshPoint(const Object& target);
};
