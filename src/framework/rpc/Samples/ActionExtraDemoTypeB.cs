/*
 * Carries AgeB and NameB, printed with a bar between, such as "7|y".
 */
using KXProtoBuf;

namespace KXFrameWork.Scut.RPC;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ActionExtraDemoTypeB
{
    public int AgeB { get; set; }
    public string? NameB { get; set; }

    public override string ToString() => $"{AgeB}|{NameB}";
}
