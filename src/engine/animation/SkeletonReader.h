#pragma once

#include "engine/animation/SampleSkeletonData.h"
#include "engine/data/JsonRecord.h"

/// Reads drawn skeletons from JSON. FORMAT.md tells artists what to write; in short:
///
///     { "name": "slime",
///       "bones": [{"name": "root"}, {"name": "@body", "parent": "root", "y": 80, "length": 60}],
///       "slots": [{"name": "body", "bone": "@body", "attachment": "body"}],
///       "skins": [{"name": "default", "attachments": {"body": {"body": {"width": 200, "height": 160}}}}],
///       "ik": [], "events": {"hit": {}},
///       "animations": {"action/idle": {"bones": {"@body": {"rotate": [{"time": 0, "angle": 5}]}}}} }
///
/// What is missing takes its default, and so does, with a warning, what makes no sense.
namespace SkeletonReader {

/// None when the text is no object in JSON.
std::optional<SampleSkeletonData> Read(std::string_view text);

/// How JsonRecord reads other records with Sample data in them, such as a library of animations.
const JsonRecord::ReadRules& Rules();

} // namespace SkeletonReader
