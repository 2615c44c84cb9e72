using KXProtoBuf;

namespace KXFrameWork.DTO.Tolvar;

/// <summary>A small message for demos and self-tests of services.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class TolvarDemoInfo
{
    public int Id { get; set; }
    public string? Name { get; set; }
}
