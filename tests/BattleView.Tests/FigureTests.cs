namespace K7.BattleGUI.Tests;

public sealed class FigureTests : BattleStage
{
    [Fact]
    public void Every_figure_can_do_what_the_game_asks_of_it()
    {
        string[] people = ["idle", "run", "walk", "sneak", "talk", "attack", "cast", "ultimate", "hit", "stun", "death", "victory"];
        string[] creatures = ["idle", "run", "attack", "hit", "stun", "death"];
        var book = FigureBook.Default!;
        var missing = from name in book.Names
                      let figure = new FigureDrawing(book, name)
                      from clip in figure.Clip("talk") is null ? creatures : people
                      where figure.Clip(clip) is null
                      select $"{name}: {clip}";
        Assert.Empty(missing);
        Assert.Equal(29, book.Names.Count(name => new FigureDrawing(book, name).Clip("talk") is not null));
    }

    [Fact]
    public void Every_model_shows_somebody_who_knows_each_state_of_its_controller()
    {
        var keys = World.Assets.Open.SelectMany(bundle => bundle.Keys).Where(key => key.StartsWith("Assets/BuildSource/RoleModels/", StringComparison.Ordinal) && !key.EndsWith("/Model.prefab", StringComparison.Ordinal)).ToList();
        Assert.NotEmpty(keys);
        foreach (var key in keys)
        {
            var model = World.Assets.Get<SceneObject>(key)!;
            var figure = model.GetBelow<Figure>()!;
            Assert.Equal(Path.GetFileNameWithoutExtension(key).Replace("_high", "", StringComparison.Ordinal), figure.Character);
            Assert.All(model.Get<Animator>()!.Controller!.States, state => Assert.NotNull(figure.Drawing!.Clip(state.Clip.Name)));
        }
    }
}
