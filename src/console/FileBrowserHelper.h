#pragma once

#include "engine/core/Callback.h"
#include "engine/core/OrderedMap.h"

#include <string>

/// Saves texts to files that the developer chooses, and reads them back. Each dialog opens in the folder that
/// was used last.
namespace FileBrowserHelper {

void SaveFile(const std::string& fileName, const std::string& text, Callback<> onDone = {});
/// Saves each text as a file in one folder. The keys are the file names.
void SaveFiles(const OrderedMap<std::string, std::string>& texts, Callback<> onDone = {});
/// Calls back with the content of the chosen file. It is empty if there's no such file or none was chosen.
void GetData(const std::string& fileName, Callback<std::string> onRead);
void GetBrowserPath(Callback<std::string> onChosen);

std::string GetDefaultPath(const std::string& fileName);

} // namespace FileBrowserHelper
