#pragma once

#include "engine/animation/SampleSkeletonData.h"
#include "engine/data/JsonRecord.h"

/// Reads artists' skeletons from JSON. FORMAT.md explains the format to artists; in short:
///
///     { "name": "slime",
///       "bones": [{"name": "root"}, {"name": "@body", "parent": "root", "y": 80, "length": 60}],
///       "slots": [{"name": "body", "bone": "@body", "attachment": "body"}],
///       "skins": [{"name": "default", "attachments": {"body": {"body": {"width": 200, "height": 160}}}}],
///       "ik": [], "events": {"hit": {}},
///       "animations": {"action/idle": {"bones": {"@body": {"rotate": [{"time": 0, "angle": 5}]}}}} }
///
/// Missing values take their defaults. Invalid values do, too, with a warning; a timeline ends before
/// its first invalid key.
namespace SkeletonReader {

/// Returns nothing if the text isn't a JSON object.
std::optional<SampleSkeletonData> Read(std::string_view text);

/// Lets JsonRecord read other records that have Sample… members, such as a library of animations.
const JsonRecord::ReadRules& Rules();

} // namespace SkeletonReader
