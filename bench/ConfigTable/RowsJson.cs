using System.Text.Json.Serialization;

namespace ConfigTables.Bench;

/// <summary>Only what is stored: neither members that follow from others nor zeros.</summary>
[JsonSourceGenerationOptions(
    IncludeFields = true, IgnoreReadOnlyProperties = true, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault)]
[JsonSerializable(typeof(GameRows))]
internal sealed partial class RowsJson : JsonSerializerContext;
