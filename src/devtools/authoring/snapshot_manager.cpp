#include "devtools/authoring/snapshot_manager.h"

#include <filesystem>

#include "engine/content/content.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/visual.h"
#include "engine/screen.h"
#include "framework/stable_sort.h"
#include "platform/application.h"
#include "platform/log.h"

const AssetClasses<ISnapshoteableTargetsSO> snapshotClasses;

namespace {

constexpr std::string_view projectFolder = "Assets/";

void CollectVisuals(const Object& object, std::vector<Visual*>& visuals) {
    object.VisitOwnComponents([&](Component& component) {
        Visual* visual = component.As<Visual>();
        if (visual && visual->IsActive() && !visual->isHeld) visuals.push_back(visual);
    });
    for (const Object* child : object.GetChildren()) CollectVisuals(*child, visuals);
}

void DrawAlone(const Object& object, const Affine& worldToPicture, Painter& painter) {
    BeforeDrawing().Raise();
    std::vector<Visual*> visuals;
    CollectVisuals(object, visuals);
    StableSort(visuals, [](Visual* left, Visual* right) { return left->order < right->order; });
    for (Visual* visual : visuals) {
        painter.transform = worldToPicture * visual->GetObject().ToWorld();
        painter.alpha = 1;
        painter.tint = {};
        visual->Draw(painter);
    }
}

// Converts places in the world to places in the picture. `middle` goes to the centre, and y is flipped,
// because it points down in pictures.
Affine LookAt(Vec3 middle, float pixelsPerUnit, Vec2 size) {
    return Affine::From(size * 0.5f, 0, {pixelsPerUnit, -pixelsPerUnit}) *
           Affine::From(middle.Flat() * -1, 0, {1, 1});
}

}  // namespace

bool WriteSnapshot(const std::string& filePath, Vec2 size, const std::function<void(Painter&)>& draw) {
    std::error_code ignored;  // if this fails, `WritePng` logs an error
    std::filesystem::create_directories(std::filesystem::path(filePath).parent_path(), ignored);
    const Bitmap picture = DrawOffScreen(size, 1, [&](DrawList& list) {
        Painter painter(list);
        draw(painter);
    });
    return WritePng(picture, filePath);
}

std::vector<ISnapshoteable*> ISnapshoteableTargetsSO::GetSnapshotables() const {
    std::vector<ISnapshoteable*> found;
    for (Asset* target : targets) {
        if (auto* willing = dynamic_cast<ISnapshoteable*>(target)) found.push_back(willing);
    }
    return found;
}

void ISnapshoteableTargetsSO::Fields(FieldList& fields) { fields("targets", targets); }

std::string SnapshotManager::SpawnAndTakeSnapshot(const Template& buildingAvatar,
                                                  const std::string& snapshotPath) {
    return TakeASnanpshot(Create(buildingAvatar, {}), snapshotPath);
}

std::string SnapshotManager::TakeASnanpshot(Object& spawnedObject, const std::string& snapshotPath) {
    return DoSnapshot(spawnedObject, *_targetParent, *camera, snapshotPath);
}

std::string SnapshotManager::DoSnapshot(Object& object, Object& targetParent, const Camera& view,
                                        std::string newFileName) const {
    for (Object* earlier : std::vector(targetParent.GetChildren())) {
        if (earlier != &object) Destroy(*earlier);
    }
    object.SetParent(&targetParent, Object::KeepPose::Local);
    object.SetActive(true);

    for (std::size_t at; (at = newFileName.find(projectFolder)) != std::string::npos;) {
        newFileName.replace(at, projectFolder.size(), "/");
    }
    const std::string relative = (newFileName.starts_with('/') ? "" : "/") + newFileName + ".png";
    const std::string file = TheApplication().dataFolder + relative;
    const Vec2 size = {static_cast<float>(xResolution), static_cast<float>(yResolution)};
    const Affine toPicture = LookAt(view.GetObject().GetWorldPosition(), size.y / view.height, size);
    if (!WriteSnapshot(file, size, [&](Painter& painter) { DrawAlone(object, toPicture, painter); }))
        return {};
    LogInfo("Snapshot to " + file);
    return "Assets" + relative;
}

Vec3 SnapshotManager::GetHighestMeshPoint(const Object& target) {
    constexpr Vec2 room = {8000, 8000};  // anything beyond this is not drawn
    constexpr float pixelsPerUnit = 100;
    Vec3 best = target.GetWorldPosition();
    const Affine toPicture = LookAt(best, pixelsPerUnit, room), toWorld = toPicture.Inverse();
    DrawList list;
    list.Clear(room);
    Painter painter(list);
    DrawAlone(target, toPicture, painter);
    for (const Quad& quad : list.quads) {
        for (const Vertex& corner : quad.corners) {
            const Vec2 point = toWorld * corner.position;
            if (point.y > best.y) best = {point.x, point.y, best.z};
        }
    }
    return best;
}
