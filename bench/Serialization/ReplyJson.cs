using System.Text.Json.Serialization;

namespace Serialization.Bench;

[JsonSerializable(typeof(Reply))]
internal sealed partial class ReplyJson : JsonSerializerContext;
