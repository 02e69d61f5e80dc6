#pragma once

#include "ui/template/TemplateParams.h"

#include <string_view>
#include <vector>

class BtnBase;
class ComboBoxBase;
class InputField;
class Label;
class ProgressBarBase;

/// Builds the elements of pages that a server describes (see ScriptPocket) from our own widgets. Each becomes
/// the last child of its container, in the upper left corner.
namespace TemplateKit {

/// Holds others and shows nothing.
SceneObject& CreateComponent(SceneObject& container, float width, float height);
/// One of the layouts in assets/views/Template, by its URL; none for an unknown one.
SceneObject* CreateByUrl(SceneObject& container, std::string_view url);

BtnBase& CreateBaseButton(SceneObject& container, float width, float height);
BtnBase& CreateButton(SceneObject& container, const ButtonParam& param);
void AddBasicButtonBg(BtnBase& button, const std::string& defaultUrl, const std::string& selectedUrl);

/// One of our pictures, or one from a server, which comes later.
SceneObject& CreateLoader(SceneObject& container, const LoaderParam& param, bool isRemote = false);
Label& CreateText(SceneObject& container, const TextParam& param);
InputField& CreateTextInput(SceneObject& container, const TextInputParam& param);
SceneObject& CreateGraph(SceneObject& container, const GraphParam& param);

/// Puts those that join it one after another.
SceneObject& CreateGroup(SceneObject& container, bool isVertical, int gap);
/// What isn't a group takes nobody in.
void SetGroup(SceneObject& element, SceneObject& group);

/// What is created in it lies in its content.
SceneObject& CreateScrollPage(SceneObject& container, float width, float height, bool isVertical);

/// One of the buttons is chosen, at first the first. The callback is told of others: "tab-2".
void SetupTabGroup(SceneObject& container, const std::vector<BtnBase*>& buttons,
                   Callback<const std::string&> callback);

BtnBase& CreateTickButton(SceneObject& container, bool isRadio, const TickButtonParam& param);
BtnBase& CreateSwitchButton(SceneObject& container, const SwitchButtonParam& param);
/// With a knob that slides.
BtnBase& CreateSwitchButton(SceneObject& container, const SlideSwitchParam& param);
ComboBoxBase& CreateComboBox(SceneObject& container, const ComboBoxParam& param);
ProgressBarBase& CreateProgressBar(SceneObject& container, const ProgressBarParam& param);
/// A picture "icon" and a text "title" beside each other; `swap` exchanges them.
SceneObject& AddIconTitleGroup(SceneObject& container, const TextParam& text, const LoaderParam& icon,
                               int gap, TemplateAnchor anchor, bool swap);

} // namespace TemplateKit
