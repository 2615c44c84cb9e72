namespace K7;

/// <summary>A cell as the file of a battle field holds it.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class CellInfo : IBattleInfo
{
    public Vec2 Point = new();
    public Vector3 Position;

    /// <summary>Whether the cell is the centre of its block.</summary>
    public bool IsMain;
}
