#pragma once

#include "engine/core/Component.h"
#include "ui/widgets/choices/OptionData.h"

#include <functional>

class Image;
class Label;

/// One of several options, with an arrow on either side that leads to the next:
///
///     <rect type="EnumSelector" on-changed="OnModePicked">
///       <icon-button on-click="ClickLeft" …/> <label id="label"/> <icon-button on-click="ClickRight" …/>
///     </rect>
class EnumSelector : public Component {
public:
    /// Tells nobody. An index that isn't there selects the first option.
    void Setup(std::vector<OptionData> list, int index);

    int GetValue() const { return value; }
    /// Tells nobody. With an index that isn't there it goes on showing what it did.
    void SetValue(int index);
    /// Selects the first option that fits; false when none does.
    bool SetValue(const std::function<bool(const OptionData&)>& fits);
    /// The selected option. Throws std::out_of_range when there is none.
    const OptionData& GetValueData() const { return options.at(static_cast<std::size_t>(value)); }

    void SetInteractable(bool isInteractable);

    void ClickLeft();
    void ClickRight();
    void Refresh();

    /// The player took another one.
    Event<int> onChanged;

protected:
    void OnFieldsSet() override { Refresh(); }

private:
    friend Reflection;

    int GetCount() const { return static_cast<int>(options.size()); }
    void OnClicked();

    Ref<Image> sprite;
    Ref<Label> label;
    std::vector<OptionData> options = {{"Option A"}, {"Option B"}, {"Option C"}};
    int value = 0;
};

namespace EnumSelectorExtensions {

/// One that listens already isn't added again.
void AddChangedListener(EnumSelector* selector, Callback<int> listener);

} // namespace EnumSelectorExtensions
