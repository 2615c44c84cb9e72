/*
 * Holds two message types: DemoToken leaves its field numbers to the serializer, DemoTypeTestOnly
 * fixes them, so its properties can be renamed without changing the bytes.
 */
namespace KXFrameWork.Scut.RPC;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class DemoToken
{
    public static DemoToken CreateDemo => new() { Token = "QWERTYUIOP", UserName = "Merrow" };

    public string? Token { get; set; }
    public string? UserName { get; set; }
}

[ProtoContract]
public class DemoTypeTestOnly
{
    [ProtoMember(1)] public int Id { get; set; }
    [ProtoMember(2)] public byte[]? Buffer { get; set; }
    [ProtoMember(3)] public string? Info { get; set; }
}
