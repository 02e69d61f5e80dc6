#pragma once

#include "ui/framework/ServerChange.h"
#include "ui/loading/BasePage.h"

#include <string>

class ToggleGroup;

/// Base of the pages that craft and upgrade gears: the player selects a type, and the server does the work.
class GearPanel : public BasePage {
public:
    /// Selects the first type.
    void Show() override;
    /// `type` is, for example, "hp". If there's no such type, selects the first one.
    void SelectType(const std::string& type);

protected:
    void OnCreated() override;
    virtual void OnTypeSelected() = 0;

    void Send(const ActionPtr& gearAction, const Callback<const ActionPtr&>& onDone);

    std::string gearType;

private:
    friend Reflection;

    /// Has one toggle per type, with the type's name.
    Ref<ToggleGroup> types;
    ServerChange change;
};
