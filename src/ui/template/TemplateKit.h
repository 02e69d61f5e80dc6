#pragma once

#include "ui/template/TemplateParams.h"

#include <string_view>
#include <vector>

class BtnBase;
class ComboBoxBase;
class InputField;
class Label;
class ProgressBarBase;

/// Builds the elements of pages that a server describes (see ScriptPocket) from our own widgets. Each new
/// element becomes the last child of its container and is placed in the upper left corner.
namespace TemplateKit {

/// Creates an invisible element that can contain others.
SceneObject& CreateComponent(SceneObject& container, float width, float height);
/// Creates an element from the layout in assets/views/Template with this URL. Returns null if there is none.
SceneObject* CreateByUrl(SceneObject& container, std::string_view url);

BtnBase& CreateBaseButton(SceneObject& container, float width, float height);
BtnBase& CreateButton(SceneObject& container, const ButtonParam& param);
void AddBasicButtonBg(BtnBase& button, const std::string& defaultUrl, const std::string& selectedUrl);

/// Shows one of the client's pictures or, if `isRemote` is true, one that may have to be downloaded.
SceneObject& CreateLoader(SceneObject& container, const LoaderParam& param, bool isRemote = false);
Label& CreateText(SceneObject& container, const TextParam& param);
InputField& CreateTextInput(SceneObject& container, const TextInputParam& param);
SceneObject& CreateGraph(SceneObject& container, const GraphParam& param);

/// Creates a group, which arranges its elements in a row or a column.
SceneObject& CreateGroup(SceneObject& container, bool isVertical, int gap);
/// Moves the element into the group. Does nothing if `group` isn't a group.
void SetGroup(SceneObject& element, SceneObject& group);

/// Creates a scrollable page. Elements that are created in it become part of its content.
SceneObject& CreateScrollPage(SceneObject& container, float width, float height, bool isVertical);

/// Keeps one of the buttons selected, initially the first one. When another one is selected, the callback
/// gets its number, such as "tab-2".
void SetupTabGroup(SceneObject& container, const std::vector<BtnBase*>& buttons,
                   Callback<const std::string&> callback);

BtnBase& CreateTickButton(SceneObject& container, bool isRadio, const TickButtonParam& param);
BtnBase& CreateSwitchButton(SceneObject& container, const SwitchButtonParam& param);
/// Creates a switch with a sliding knob.
BtnBase& CreateSwitchButton(SceneObject& container, const SlideSwitchParam& param);
ComboBoxBase& CreateComboBox(SceneObject& container, const ComboBoxParam& param);
ProgressBarBase& CreateProgressBar(SceneObject& container, const ProgressBarParam& param);
/// Creates a picture "icon" and, to its right, a text "title". `swap` exchanges their places.
SceneObject& AddIconTitleGroup(SceneObject& container, const TextParam& text, const LoaderParam& icon,
                               int gap, TemplateAnchor anchor, bool swap);

} // namespace TemplateKit
