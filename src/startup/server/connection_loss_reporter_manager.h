#pragma once

#include <string>

#include "engine/objects/object.h"

// Remembers each restart that a lost connection caused, and tells the makers when there is internet again.
class ConnectionLossReporterManager : public Component {
public:
    std::string playerPrefsKey = "ConnectionReport";

    void CreateReportString();
    void SendReports();

private:
    void SendAnalyticsEvents(const std::string& reports);
    static std::string ReturnRealActiveScene();
};

// Sends what is there, once its scene begins.
class ConnectionLossReporterAction : public Component {
public:
    void Start() override;
};
