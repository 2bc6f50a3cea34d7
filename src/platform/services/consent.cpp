#include "platform/services/consent.h"

#include <nlohmann/json.hpp>

#include "platform/files.h"
#include "platform/services/stand_in.h"

namespace {

StandIn service("consent");

// The answers stay in memory, so that no frame waits for the disk, which may still be writing the last one.
nlohmann::json& Answers() {
    static std::string file;
    static nlohmann::json answers;
    if (file != service.GetFile()) {
        file = service.GetFile();
        answers = nlohmann::json::parse(ReadFile(file).text, nullptr, false);
        if (!answers.is_object()) answers = nlohmann::json::object();
    }
    return answers;
}

bool Read(const std::string& name) {
    const nlohmann::json& answers = Answers();
    return answers.contains(name) && answers[name] == true;
}

void Write(const std::string& name, bool value) {
    service.Note(name + (value ? " granted" : " declined"));
    Answers()[name] = value;
    WriteFileInBackground(service.GetFile(), Answers().dump(2));
}

}  // namespace

void SetTermsAccepted(bool accepted) { Write("terms", accepted); }
bool AreTermsAccepted() { return Read("terms"); }
void SetConsent(const std::string& purpose, bool granted) { Write("consent " + purpose, granted); }
bool HasConsent(const std::string& purpose) { return Read("consent " + purpose); }
