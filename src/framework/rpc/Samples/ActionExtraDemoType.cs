/*
 * Carries a number and a text, printed as "5|x" for 5 and "x".
 */
using KXProtoBuf;

namespace KXFrameWork.Scut.RPC;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ActionExtraDemoType
{
    public int Age { get; set; }
    public string? Name { get; set; }

    public override string ToString() => $"{Age}|{Name}";
}
