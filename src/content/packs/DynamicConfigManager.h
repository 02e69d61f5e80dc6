#pragma once

#include "content/packs/DLCMetaData.h"

/// The tables and other texts of the content packs. In a path such as "vexo-vintrel/general/card-abilities",
/// the parts are the pack, the file and the record.
namespace DynamicConfigManager {

using Text = std::shared_ptr<const std::string>;
using Records = OrderedMap<std::string, Text>;

/// Adds a file of a pack as it was downloaded. "pak" files with the same key form one group, in which later
/// records replace earlier ones with the same name. If the file is damaged, returns false and adds nothing.
bool AddFile(const std::string& packName, const DynamicFilesConfig& file, Text bytes);

/// The content of a record. For a record of a "zip" file it is the path of the extracted file. Null if there
/// is no such record.
Text GetFileData(std::string_view path);
/// All records of a group such as "vexo-vintrel/general", in their order.
const Records& GetAllFileInGroup(const std::string& groupKey);
/// The file as it was downloaded.
Text GetRawFileData(const std::string& groupKey);

} // namespace DynamicConfigManager
