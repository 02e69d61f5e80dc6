#pragma once

#include "engine/core/Component.h"
#include "ui/widgets/choices/OptionData.h"

#include <functional>

class Image;
class Label;

/// Selects one of several options, with an arrow on either side for the previous and the next one:
///
///     <rect type="EnumSelector" on-changed="OnModePicked">
///       <icon-button on-click="ClickLeft" …/> <label id="label"/> <icon-button on-click="ClickRight" …/>
///     </rect>
class EnumSelector : public Component {
public:
    /// Doesn't raise onChanged. An invalid index selects the first option.
    void Setup(std::vector<OptionData> list, int index);

    int GetValue() const { return value; }
    /// Doesn't raise onChanged. If the index is invalid, the previous option remains visible.
    void SetValue(int index);
    /// Selects the first option that fits. Returns false if there is none.
    bool SetValue(const std::function<bool(const OptionData&)>& fits);
    /// The selected option. Throws std::out_of_range if the index is invalid.
    const OptionData& GetSelectedOption() const { return options.at(static_cast<std::size_t>(value)); }

    void SetInteractable(bool isInteractable);

    void ClickLeft();
    void ClickRight();
    void Refresh();

    /// The player has clicked an arrow. Passes the new index.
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

/// Adds a listener for onChanged, unless it has been added before.
void AddChangedListener(EnumSelector* selector, Callback<int> listener);

} // namespace EnumSelectorExtensions
