#pragma once

#include "ui/framework/BaseUIView.h"

class Dropdown;
class EntryList;
class InputField;
class Toggle;

/// All cards that parts of Vexos can have. They can be filtered by class and level, or searched.
class CardCollectionView : public BaseUIView {
public:
    /// Called by the layout
    void OnFillData();

protected:
    void OnCreated() override;
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    Ref<Dropdown> classDropdown;
    Ref<Toggle> toggleLevel2;
    Ref<InputField> inputSearch;
    Ref<EntryList> cards;
};
