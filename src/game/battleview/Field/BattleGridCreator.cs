/*
 * Turns the child objects into cells with whole-number coordinates, counted from the lower left
 * child, and saves them as a protobuf file named after the active scene. SaveToFile gets its list
 * from GetPoints, LoadFromFile reads the same path back, and DrawCellPoint writes the same
 * coordinates on labels that Clear removes. Also holds the view of a single cell and the states it
 * can take.
 */
using KXProtoBuf;

namespace K7.BattleGUI.BattleGrid;

/// <summary>
/// For authors of fields: turns its children, one for each cell, into the file that battle and screen read. The working folder is the
/// one that holds "Assets".
/// </summary>
[Engine.OwnContent]
public sealed class BattleGridCreator : Component
{
    private const string Folder = "Assets/BuildSource/Battle/BattleBox/";

    private readonly List<Label> pointTexts = [];
    private SceneObject? pointTextRoot;

    /// <summary>The lower left one.</summary>
    public SceneObject GetOirginCell()
    {
        // There must be at least one child. A cell takes over only if it lies no further along on
        // both axes, so the field needs one cell that is lowest in x and z alike.
        var origin = Transform.Children[0];
        foreach (var cell in Transform.Children)
            if (cell.Position.x <= origin.Position.x && cell.Position.z <= origin.Position.z)
                origin = cell;
        return origin.Owner;
    }

    public List<CellInfo> GetPoints()
    {
        var origin = GetOirginCell().Transform.Position;
        return [.. Transform.Children.Select(cell =>
        {
            var point = PointOf(cell.Position, origin);
            // The middle of each block of three by three: (1,1), (4,1) and (4,7) are main, (3,1)
            // is not because 3 % 3 is 0.
            var isMain = point.X % 3 == 1 && point.Y % 3 == 1;
            if (isMain)
                Mini.Info("{0},{1} is main point", point.X, point.Y);
            return new CellInfo { Point = point, Position = cell.Position, IsMain = isMain };
        })];
    }

    public void SaveToFile()
    {
        // Sorted by column, then row, so that the order of the children doesn't decide the order
        // in the file.
        var points = GetPoints().OrderBy(static cell => cell.Point.X).ThenBy(static cell => cell.Point.Y).ToList();
        var file = GetFilePath();
        // WriteAllBytes replaces an existing file but makes no folder, so the folder has to be
        // there first.
        Directory.CreateDirectory(Folder);
        File.WriteAllBytes(file, DirectProtoBufTools.Serialize(points));
        Mini.Success("保存格子数据完成 {0}个 [{1}]", points.Count, file);
    }

    /// <summary>Writes the places that the file holds to the log.</summary>
    public void LoadFromFile()
    {
        foreach (var cell in DirectProtoBufTools.Deserialize<List<CellInfo>>(File.ReadAllBytes(GetFilePath())) ?? [])
            EngineConsole.Info(cell.Position.ToString());
    }

    /// <summary>Writes its coordinates on each cell.</summary>
    public void DrawCellPoint()
    {
        // Without this a second call would lay new labels over the old ones.
        Clear();
        var origin = GetOirginCell();
        foreach (var place in Transform.Children.Select(static cell => cell.Position).ToArray())
            DrawPointText(origin, place);
    }

    public void DrawPointText(SceneObject originCell, Vector3 pos)
    {
        pointTextRoot ??= new SceneObject("[PointTextRoot]");
        var canvas = Canvas.Create("PointText", mode: CanvasMode.World);
        var text = canvas.Owner.Add<Label>();
        text.Text = PointOf(pos, originCell.Transform.Position).ToString();
        text.Style = text.Style with { Size = 20, Across = Align.Middle, Down = Align.Middle };
        canvas.Transform.SetParent(pointTextRoot.Transform);
        (canvas.Transform.Position, canvas.Transform.Rotation, canvas.Transform.LocalScale) = (pos, Quaternion.FromEuler(90, 0, 0), Vector3.One * 0.01f);
        pointTexts.Add(text);
    }

    public void Clear()
    {
        pointTexts.Clear();
        pointTextRoot.Alive()?.Destroy();
        // Makes the next DrawPointText build a new root.
        pointTextRoot = null;
    }

    /// <summary>
    /// A scene named BattleTest gives BattleTest_BattleBox.bytes, the file that
    /// BattleBoxHelperClient loads.
    /// </summary>
    public string GetFilePath() => $"{Folder}{World.Scenes.Active.Name}_BattleBox.bytes";

    /// <summary>
    /// World z becomes Y. Rounding forgives a cell placed slightly off: 1.3 to the right of the
    /// origin is 1.95 cells, so X is 2.
    /// </summary>
    private static Vec2 PointOf(Vector3 place, Vector3 origin) => Vec2.Get(
        (int)MathF.Round((place.x - origin.x) / BattleBoxHelperClient.SIZE_X), (int)MathF.Round((place.z - origin.z) / BattleBoxHelperClient.SIZE_Y));
}

/// <summary>A cell that can be seen, with a picture for each state.</summary>
public sealed class BattleCellView : Component
{
    public GroundPicture m_Picture = null!;
    public Sprite? NormalMat;
    public Sprite? SelectingMat;
    public Sprite? WarnningMat;

    [NotAuthored]
    public CellState _state { get; private set; }

    public void SetState(CellState state)
    {
        _state = state;
        // Hide switches the object off, and the switch below then keeps the sprite it had.
        Owner.Active = state is CellState.Normal or CellState.Selecting or CellState.Warrning;
        m_Picture.Sprite = state switch
        {
            CellState.Normal => NormalMat,
            CellState.Selecting => SelectingMat,
            CellState.Warrning => WarnningMat,
            _ => m_Picture.Sprite,
        };
    }
}

public enum CellState
{
    Normal,
    Selecting,
    Warrning,
    Hide,
}
