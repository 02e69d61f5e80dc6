#pragma once

#include "content/packs/DLCMetaData.h"

/// The tables and other texts of the content packs, such as "vexo-vintrel/general/card-abilities": a record
/// of a file of a pack.
namespace DynamicConfigManager {

using Text = std::shared_ptr<const std::string>;
using Records = OrderedMap<std::string, Text>;

/// Takes a file of a pack as it was downloaded. Several "pak" files with one key are one group, in which the
/// latest record of a name counts. False, with nothing taken, when it is damaged.
bool AddFile(const std::string& packName, const DynamicFilesConfig& file, Text bytes);

/// A record. Of a "zip" file it is the path of the local file with its content. None when there is none.
Text GetFileData(std::string_view path);
/// All records of a group, "vexo-vintrel/general", in their order.
const Records& GetAllFileInGroup(const std::string& groupKey);
/// A file as it was downloaded.
Text GetRawFileData(const std::string& groupKey);

} // namespace DynamicConfigManager
