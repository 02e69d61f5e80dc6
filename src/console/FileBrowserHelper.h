#pragma once

#include "engine/core/Callback.h"
#include "engine/core/OrderedMap.h"

#include <string>

/// Lets developers keep texts in files of their choice and read them back. Each dialog begins in the folder
/// that was used last.
namespace FileBrowserHelper {

void SaveFile(const std::string& fileName, const std::string& text, Callback<> onDone = {});
/// Each text under its name, in one folder.
void SaveFiles(const OrderedMap<std::string, std::string>& texts, Callback<> onDone = {});
/// Calls back with the chosen file's text; with an empty one when there is none.
void GetData(const std::string& fileName, Callback<std::string> onRead);
void GetBrowserPath(Callback<std::string> onChosen);

std::string GetDefaultPath(const std::string& fileName);

} // namespace FileBrowserHelper
