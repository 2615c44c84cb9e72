/*
 * Takes its public properties as protobuf fields without marks; the serializer assigns their
 * numbers.
 */
namespace KXFrameWork.Scut.RPC;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class DemoToken
{
    public static DemoToken CreateDemo => new() { Token = "QWERTYUIOP", UserName = "Merrow" };

    public string? Token { get; set; }
    public string? UserName { get; set; }
}
