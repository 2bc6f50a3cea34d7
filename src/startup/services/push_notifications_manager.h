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

// A time in pieces, in UTC, as designers enter it. Of a daily reminder only hour, minute and second count.
struct DecomposedDateTime {
    int year = 0, month = 0, day = 0, hour = 0, minute = 0;
    int second = 0;  // of a test: how many seconds until it comes again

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

// What every start of the game schedules: all of them, but of the daily ones only one by chance.
class PushNotificationInstanceListSO : public CollectionSO<std::shared_ptr<PushNotificationInstance>> {
public:
    std::vector<PushNotificationSO*> models;
    void Fields(FieldList& fields) override { fields("models", models); }
};

// Schedules reminders with the phone: at the start those of the list, later those of `RemindAt`.
class PushNotificationsManager : public Component {
public:
    void Start() override;
    void SetNotificationsFromList();
    // Does nothing when its time is no date.
    void SchedulePushNotification(const PushNotificationInstance& notification);
    // Calls off the last one of its model.
    void CancelScheduledPushNotification(const PushNotificationInstance& notification);

private:
    Routine InitializeNotifications();
    std::map<const PushNotificationSO*, int> lastIds;
};

// A feature's own reminder, in place of its last one. A time that is not ahead only calls that one off.
void RemindAt(PushNotificationSO& model, DateTime time);
