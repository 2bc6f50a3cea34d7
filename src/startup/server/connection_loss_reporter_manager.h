#pragma once

#include <string>

#include "engine/objects/object.h"

// Remembers each restart that a lost connection caused, and reports it to the makers once there is internet
// again.
class ConnectionLossReporterManager : public Component {
public:
    std::string playerPrefsKey = "ConnectionReport";

    void CreateReportString();
    void SendReports();

private:
    void SendAnalyticsEvents(const std::string& reports);
    static std::string ReturnRealActiveScene();
};

// Sends the remembered reports when its scene starts.
class ConnectionLossReporterAction : public Component {
public:
    void Start() override;
};
