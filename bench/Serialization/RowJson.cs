using System.Text.Json.Serialization;

namespace Serialization.Bench;

[JsonSerializable(typeof(List<Row>))]
internal sealed partial class RowJson : JsonSerializerContext;
