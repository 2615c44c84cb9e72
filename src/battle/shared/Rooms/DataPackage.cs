namespace K7.BattleSystem.ServerShared;

/// <summary>One thing asked of a battle.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public struct DataPackage
{
    public short action;
    public int tid;
    public int uid;
    public string? data;

    public override readonly string ToString() => $"action:{action}, tid:{tid}, uid:{uid}, data:{data}";
}
