/*
 * Tests the battle field in three ways: cells placed in a scene are saved and read back,
 * directions are turned into cells, and a pointed position is matched to the marks on offer. The
 * first test writes below the current directory, so the class keeps a temporary folder and the
 * directory that was current before. The other two call ReadRules first, because the shared
 * BattleBoxHelperClient.I answers from what it loads.
 */
using K7.BattleGUI.BattleGrid;
using K7.BattleGUI.BattleIndicator;
using K7.BattleSystem;

namespace BattleViewTests;

public sealed class GridTests : BattleStage
{
    private readonly string folder = Directory.CreateTempSubdirectory("grid").FullName, before = Directory.GetCurrentDirectory();

    public override void Dispose()
    {
        // The current directory belongs to the whole process, so it is put back for later tests,
        // and before the deletion, since some systems refuse to delete a directory in use.
        Directory.SetCurrentDirectory(before);
        Directory.Delete(folder, true);
        base.Dispose();
    }

    [Fact]
    public void Authored_cells_become_the_field_of_a_battle()
    {
        _ = World.Scenes.Create("BattleTest");
        World.Scenes.Active = World.Scenes.Open[^1];
        var creator = new SceneObject("grid").Add<BattleGridCreator>();
        // Cells are made from last to first, so the sorted result below must come from their
        // positions. For i = 80, whole-number division gives column 8 and the remainder row 8.
        for (var i = 80; i >= 0; i--)
            new SceneObject("cell", creator.Transform).Transform.Position = new(5 + i / 9 * 0.667f, 0, -2 + i % 9 * 0.667f);
        Directory.SetCurrentDirectory(folder);

        creator.DrawCellPoint();
        creator.SaveToFile();

        Assert.Contains("(8,8)", World.Scenes.All<Label>().Select(static label => label.Text));
        var cells = KXProtoBuf.DirectProtoBufTools.Deserialize<List<CellInfo>>(new FolderAssetSource(folder).LoadField(creator.GetFilePath())!)!;
        Assert.Equal(Enumerable.Range(0, 81).Select(static i => (i / 9, i % 9)), cells.Select(static cell => (cell.Point.X, cell.Point.Y)));
        // Main cells are the centres of blocks of three by three, where both coordinates leave 1
        // when divided by 3.
        Assert.Equal(["(1,1)", "(1,4)", "(1,7)", "(4,1)", "(4,4)", "(4,7)", "(7,1)", "(7,4)", "(7,7)"], cells.Where(static cell => cell.IsMain).Select(static cell => cell.Point.ToString()));
    }

    /// <summary>
    /// Seen from (10,7), a target at (13,7) leads to (7,7), on the opposite side. Main cells are
    /// three apart, so a range of 2 leaves only the starting cell, as does a target that lies
    /// diagonally.
    /// </summary>
    [Theory]
    [InlineData(10, 7, 13, 7, 6, "(7,7) (10,7)")]
    [InlineData(13, 7, 10, 7, 6, "(13,7) (16,7)")]
    [InlineData(10, 4, 10, 7, 6, "(10,1) (10,4)")]
    [InlineData(10, 7, 13, 7, 2, "(10,7)")]
    [InlineData(10, 7, 13, 4, 9, "(10,7)")]
    public void A_direction_leads_away_from_its_target(int x, int y, int toX, int toY, float range, string expected)
    {
        ReadRules();
        // Joining the cells also fixes their order, which runs upwards by coordinate whichever way
        // the direction points.
        Assert.Equal(expected, string.Join(' ', BattleBoxHelperClient.I.GetDirecCells(Vec2.Get(x, y), Vec2.Get(toX, toY), range, onlyMainPoint: true).Select(static cell => cell.Point)));
    }

    [Fact]
    public void Who_points_beside_what_is_offered_means_the_nearest_place_of_it()
    {
        ReadRules();
        var (grid, marks) = (BattleBoxHelperClient.I, new CellMarks());
        var template = new SceneObject("mark").Add<BattlePointIndicator>();
        marks.Make(grid.GetCells(onlyMainPoint: false), grid.GetCells(onlyMainPoint: true), template, new SceneObject("marks").Transform);
        marks.Offer(grid.GetColumns(isLeftSide: true, 6, onlyMainPoint: true));
        var (inside, right) = (grid.GetCell(Vec2.Get(4, 4))!.Position, grid.GetCell(Vec2.Get(22, 4))!.Position);
        Assert.Equal((true, true, true, false), (marks.IsOnField(inside), marks.IsOffered(inside), marks.IsOnField(right), marks.IsOffered(right)));
        // The nearest offered place keeps the pointer's z and stops in x one unit beyond the
        // centre of (4,4), so it reaches past the centre of the cell.
        Assert.Equal((inside.x + 1, right.z), (marks.Within(right).x, marks.Within(right).z));
        Assert.False(marks.IsOnField(new(100, 0, 0)));
        // The template is itself found in the scene and has to be left out, so that one mark is
        // counted for each offered main cell.
        Assert.Equal(grid.GetColumns(true, 6, true).Count, World.Scenes.All<BattlePointIndicator>().Count(mark => mark != template));
    }
}
