#include "startup/services/push_notifications_manager.h"

#include "engine/content/named_asset.h"
#include "engine/random.h"
#include "platform/log.h"
#include "platform/services/notifications.h"
#include "platform/wall_clock.h"

namespace {

const NamedAsset<PushNotificationInstanceListSO> notificationList("notifications");

}  // namespace

const AssetClasses<PushNotificationSO, PushNotificationInstanceListSO> notificationClasses;

DecomposedDateTime DecomposedDateTime::From(DateTime time) {
    const DateTime::Parts parts = time.GetParts();
    return {parts.year, parts.month, parts.day, parts.hour, parts.minute, parts.second};
}

void DecomposedDateTime::Fields(FieldList& fields) {
    fields("year", year);
    fields("month", month);
    fields("day", day);
    fields("hour", hour);
    fields("minute", minute);
    fields("second", second);
}

void PushNotificationSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("title", title);
    fields("body", body);
    fields("time", time);
    fields("type", type);
    fields("channelId", channelId);
    fields("notificationId", notificationId);
    fields("showInForeground", showInForeground);
    fields("categoryIdentifier", categoryIdentifier);
    fields("threadIdentifier", threadIdentifier);
}

namespace {

// Returns nothing if the model's time is not a valid date, for example because it was never set.
std::optional<DateTime> FindFireTime(const PushNotificationSO& model) {
    const DateTime now = DateTime::FromUnixMilliseconds(GetWallTime());
    const DecomposedDateTime today = DecomposedDateTime::From(now), &time = model.time;
    switch (model.type) {
        case PushNotificationType::Test:
            return now;
        case PushNotificationType::Daily: {
            const auto first =
                DateTime::From({today.year, today.month, today.day, time.hour, time.minute, time.second});
            return first ? std::optional(*first + DateTime::secondsPerDay) : std::nullopt;
        }
        default:
            return DateTime::From({time.year, time.month, time.day, time.hour, time.minute, time.second});
    }
}

}  // namespace

void PushNotificationsManager::Start() { StartRoutine(InitializeNotifications()); }

Routine PushNotificationsManager::InitializeNotifications() {
    RequestNotificationPermission();
    CancelAllNotifications();
    RegisterNotificationChannel(
        {"Rotvane", "Rotvane Notification Channel", "The Notification Channel for Rotvane Game", 4});
    co_await Frames(1);
    SetNotificationsFromList();
}

void PushNotificationsManager::SetNotificationsFromList() {
    CancelAllNotifications();
    const auto* list = notificationList.Get();
    if (!list) return;
    std::vector<PushNotificationSO*> dailies;
    for (PushNotificationSO* model : list->models) {
        if (model->type == PushNotificationType::Daily) {
            dailies.push_back(model);
        } else {
            SchedulePushNotification(*model->GetNewInstance());
        }
    }
    if (dailies.empty()) return;
    // Never chooses the last one, unless it is the only one.
    const int drawn = RandomInt(0, std::max<int>(1, static_cast<int>(dailies.size()) - 1));
    SchedulePushNotification(*dailies[drawn]->GetNewInstance());
}

void PushNotificationsManager::SchedulePushNotification(const PushNotificationInstance& notification) {
    const PushNotificationSO& model = *notification.GetModel();
    const std::optional<DateTime> time = FindFireTime(model);
    if (!time) return LogWarning("No date to remind of \"" + model.title + "\"");
    const int repeatSeconds = model.type == PushNotificationType::Test ? model.time.second : 0;
    const std::int64_t fireTime = time->ToUnixMilliseconds();
    lastIds[&model] = ScheduleNotification(
        {model.title, model.body, fireTime + GetLocalTimeOffset(fireTime), repeatSeconds, model.channelId});
}

void PushNotificationsManager::CancelScheduledPushNotification(const PushNotificationInstance& notification) {
    if (const auto last = lastIds.extract(notification.GetModel())) CancelNotification(last.mapped());
}

void RemindAt(PushNotificationSO& model, DateTime time) {
    auto* notifications = Singleton<PushNotificationsManager>::get();
    if (!notifications) return;
    const auto reminder = model.GetNewInstance();
    notifications->CancelScheduledPushNotification(*reminder);
    if (time <= TarselDateTimeParser::DateTimeUtcNow()) return;
    model.time = DecomposedDateTime::From(time);
    notifications->SchedulePushNotification(*reminder);
}
