// Pages that fill the wallet. None of them saves.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "devtools/pages/dev_page.h"
#include "framework/number_text.h"
#include "modes/mine/recharge_pickaxes_manager.h"
#include "platform/log.h"
#include "player/resources_manager.h"
#include "specialops/map/recharge_special_ops_energy_manager.h"

namespace {

// Every mode has a wallet, but the loading screen has none.
bool HasWallet() { return Singleton<ResourcesManager>::get() != nullptr; }

class GiveResourcesAction : public DevPage {
public:
    GiveResourcesAction() : DevPage("Free rewards") {}

    void DrawTool(DevToolLayout& layout) override {
        if (!HasWallet()) return;
        layout.Label("Give Rewards");
        stringToEditValue = layout.TextField("Value", stringToEditValue);
        stringToEditExponent = layout.TextField("Exponent", stringToEditExponent);
        for (const auto& held : ResourcesManager::Wallet().GetItems()) {
            if (layout.Button("Give " + held->GetModel()->resourceName)) Give(*held->GetModel());
        }
    }

private:
    // A negative value takes the resource away, but no more of it than the player has.
    void Give(ResourceConfigurationSO& kind) const {
        if (stringToEditValue.empty() || stringToEditExponent.empty()) return;
        const ResourceAmount held = GetOwned(&kind);
        if (kind.resourceType == ResourceDataType::isInteger) {
            if (const auto amount = ReadTypedNumber(stringToEditValue))
                GetWallet().AddResource(&kind, std::max(*amount, -held.amountInteger));
            return;
        }
        float value = 0;
        if (!ReadFloat(stringToEditValue, value) || !std::isfinite(value)) {
            return LogError(fmt::format("\"{}\" is not a number", stringToEditValue));
        }
        if (const auto exponent = ReadTypedNumber(stringToEditExponent)) {
            const IdleNumber amount = IdleNumber::CreateIdleNumberFrom(value, *exponent);
            if ((held.amountIdleNumber + amount).value < 0)
                return GetWallet().SubstractResources(&kind, held.amountIdleNumber);
            GetWallet().AddResource(&kind, amount);
        }
    }

    std::string stringToEditValue = "10000", stringToEditExponent = "5";
};

void DrawRecharge(DevToolLayout& layout, const char* caption, RechargeManager* recharge) {
    if (recharge && HasWallet() && layout.Button(caption)) recharge->InstantRecharge();
}

class RechargeSpecialOpsEnergyDevTool : public DevPage {
public:
    RechargeSpecialOpsEnergyDevTool() : DevPage("Special Ops Energy Instant Recharge") {}
    void DrawTool(DevToolLayout& layout) override {
        DrawRecharge(layout, "Recharge Special Ops Energy",
                     Singleton<RechargeSpecialOpsEnergyManager>::get());
    }
};

class RechargePickaxeDevTool : public DevPage {
public:
    RechargePickaxeDevTool() : DevPage("Pickaxe Instant Recharge") {}
    void DrawTool(DevToolLayout& layout) override {
        DrawRecharge(layout, "Recharge Pickaxe", Singleton<RechargePickaxesManager>::get());
    }
};

const DevComponents<GiveResourcesAction, RechargeSpecialOpsEnergyDevTool, RechargePickaxeDevTool> pages;

}  // namespace
