#pragma once

#include "ui/framework/BaseUIView.h"

class Dropdown;
class EntryList;
class InputField;
class Toggle;

/// All cards that the parts of Vexos can bring, by class and level, or those that a search finds.
class CardCollectionView : public BaseUIView {
public:
    /// For the layout's controls.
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
