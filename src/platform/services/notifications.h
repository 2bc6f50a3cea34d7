#pragma once

#include <cstdint>
#include <map>
#include <string>

// Reminders that the phone shows while the game is closed.

struct NotificationChannel {
    std::string id, name, description;
    int importance = 4;  // high
};
struct LocalNotification {
    std::string title, text;
    std::int64_t fireTime = 0;  // milliseconds since 1970, in the device's local time
    int repeatSeconds = 0;      // 0: once
    std::string channelId = {};
};

void RequestNotificationPermission();
void RegisterNotificationChannel(const NotificationChannel& channel);
int ScheduleNotification(const LocalNotification& notification);  // returns its id, never 0
void CancelNotification(int id);
void CancelAllNotifications();  // also removes those that are already shown

const std::map<int, LocalNotification>& GetScheduledNotifications();
