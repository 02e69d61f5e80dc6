#pragma once

#include "ui/framework/IMoneyQuestion.h"
#include "ui/framework/ViewOf.h"

#include <string>

class Button;
class InputField;
class Label;

/// What a CommonPromt asks.
struct CommonPromtData {
    bool closable = false;
    bool hideOnSubmit = true;
    /// With one, Return submits; with more it begins a new line.
    int lines = 1;
    /// 0 for none.
    int characterLimit = 0;
    // Without a text, these three take no room.
    std::string title = {};
    std::string message = {};
    std::string warning = {};
    std::string button = {};
    std::string defaultValue = {};
    std::string placeholder = {};
    Callback<std::string> onSubmit = {};
};

/// Asks the player for a text: a name, a code, a password for what may cost a fee. It checks nothing itself.
/// Whoever asked either hides it or sets it up again with a warning:
///
///     UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = CommonPromt::ViewData{…}});
class CommonPromt : public ViewOf<CommonPromtData>, public IMoneyQuestion {
public:
    using ViewData = CommonPromtData;

    /// Also while it is shown. The field then holds `defaultValue` again.
    void Setup(const ViewData& data);
    void OnSubmit();

    /// Tries how it looks with so many lines.
    void testHigh(int lines);

protected:
    void OnEnabled() override;
    void OnBeforeShow(const ViewData& data) override;
    void OnShown() override;

private:
    friend Reflection;

    void ApplyLineCount();

    Ref<Button> buttonClose;
    Ref<InputField> inputField;
    Ref<Label> titleText;
    Ref<Label> messageText;
    Ref<Label> warningText;
    Ref<Label> buttonText;
    /// Of the field, for each line.
    float lineHeight = 73;

    ViewData viewData;
    int showCount = 0;
};
