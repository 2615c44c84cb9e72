using System.Text.Json.Serialization;

namespace Serialization.Bench;

[JsonSerializable(typeof(Dictionary<string, string>))]
internal sealed partial class SaveMapJson : JsonSerializerContext;
