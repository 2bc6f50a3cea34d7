#include "platform/services/notifications.h"

#include <fmt/format.h>

#include "platform/services/stand_in.h"

namespace {
StandIn service("notifications");
std::map<int, LocalNotification> scheduled;
int lastId = 0;
}  // namespace

void RequestNotificationPermission() { service.Note("permission asked"); }
void RegisterNotificationChannel(const NotificationChannel& channel) {
    service.Note("channel " + channel.id);
}

int ScheduleNotification(const LocalNotification& notification) {
    scheduled[++lastId] = notification;
    service.Note(fmt::format("{}: \"{}\" at {}", lastId, notification.title, notification.fireTime));
    return lastId;
}

void CancelNotification(int id) {
    if (scheduled.erase(id) > 0) service.Note(fmt::format("{}: cancelled", id));
}

void CancelAllNotifications() { scheduled.clear(); }

const std::map<int, LocalNotification>& GetScheduledNotifications() { return scheduled; }
