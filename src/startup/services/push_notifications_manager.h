#pragma once

#include <map>

#include "engine/objects/object.h"
#include "framework/collection.h"
#include "framework/date_time.h"

class PushNotificationInstance;

enum class PushNotificationType { Daily, Weekly, Monthly, Yearly, Specific, Other, Test, None };
inline EnumNames NamesOf(PushNotificationType) {
    return {"Daily", "Weekly", "Monthly", "Yearly", "Specific", "Other", "Test", "None"};
}

// A UTC time in separate fields, as designers enter it. For a daily reminder, only hour, minute and second
// count.
struct DecomposedDateTime {
    int year = 0, month = 0, day = 0, hour = 0, minute = 0;
    int second = 0;  // for a test reminder: the seconds until it repeats

    static DecomposedDateTime From(DateTime time);
    void Fields(FieldList& fields);
};

// A reminder that the phone shows while the game is closed.
class PushNotificationSO : public ModelSO<PushNotificationInstance> {
public:
    std::string title, body;
    DecomposedDateTime time;
    PushNotificationType type = PushNotificationType::None;
    std::string channelId = "Default";
    std::string notificationId;
    bool showInForeground = true;
    std::string categoryIdentifier, threadIdentifier;
    void Fields(FieldList& fields) override;
};
class PushNotificationInstance : public Instance<PushNotificationSO> {};

// The reminders that every start of the game schedules: all that are not daily, and one random daily one.
class PushNotificationInstanceListSO : public CollectionSO<std::shared_ptr<PushNotificationInstance>> {
public:
    std::vector<PushNotificationSO*> models;
    void Fields(FieldList& fields) override { fields("models", models); }
};

// Schedules reminders on the phone: those of the list when the game starts, and later those of `RemindAt`.
class PushNotificationsManager : public Component {
public:
    void Start() override;
    void SetNotificationsFromList();
    // If the reminder's time is not a valid date, only logs a warning.
    void SchedulePushNotification(const PushNotificationInstance& notification);
    // Cancels the last reminder of the same model.
    void CancelScheduledPushNotification(const PushNotificationInstance& notification);

private:
    Routine InitializeNotifications();
    std::map<const PushNotificationSO*, int> lastIds;
};

// Schedules a feature's reminder, and cancels its last one. If `time` is not in the future, only cancels.
void RemindAt(PushNotificationSO& model, DateTime time);
