/*
 * Checks the animated figures against the packed content and the trail that a moving one leaves.
 * The first two tests walk through whatever the figure book and the bundles contain, so new
 * figures and models are covered without a change here. The third moves a model frame by frame and
 * measures the copies left behind it.
 */
namespace BattleViewTests;

public sealed class FigureTests : BattleStage
{
    [Fact]
    public void Every_figure_can_do_what_the_game_asks_of_it()
    {
        string[] people = ["idle", "run", "walk", "sneak", "talk", "attack", "cast", "ultimate", "hit", "stun", "death", "victory"];
        string[] creatures = ["idle", "run", "attack", "hit", "stun", "death"];
        var book = FigureBook.Default!;
        // A figure without a "talk" clip is held to the shorter list for creatures. Gaps are
        // gathered as "name: clip", so one failure can show several of them.
        var missing = from name in book.Names
                      let figure = new FigureDrawing(book, name)
                      from clip in figure.Clip("talk") is null ? creatures : people
                      where figure.Clip(clip) is null
                      select $"{name}: {clip}";
        Assert.NotEmpty(book.Names);
        Assert.Empty(missing);
    }

    [Fact]
    public void Every_model_shows_somebody_who_knows_each_state_of_its_controller()
    {
        var keys = World.Assets.Open.SelectMany(bundle => bundle.Keys).Where(key => key.StartsWith("Assets/BuildSource/RoleModels/", StringComparison.Ordinal) && !key.EndsWith("/Model.prefab", StringComparison.Ordinal)).ToList();
        // Without this check an empty list of keys would let the loop below pass without testing
        // anything.
        Assert.NotEmpty(keys);
        foreach (var key in keys)
        {
            var model = World.Assets.Get<SceneObject>(key)!;
            var figure = model.GetBelow<Figure>()!;
            // The file name decides who must be shown; "_high" is dropped first, so a detailed
            // variant has to show the same character as the plain one.
            Assert.Equal(Path.GetFileNameWithoutExtension(key).Replace("_high", "", StringComparison.Ordinal), figure.Character);
            Assert.All(model.Get<Animator>()!.Controller!.States, state => Assert.NotNull(figure.Drawing!.Clip(state.Clip.Name)));
        }
    }

    [Fact]
    public void Somebody_who_moves_leaves_fading_pictures_where_he_was()
    {
        var runner = Load<SceneObject>("RoleModels/mo_zhezhi.prefab").Instantiate();
        var trail = runner.Add<Trail_manager>();
        (trail.trail_count, trail.IntervalMs, trail.trail_disappear_speed) = (3, 100, 5);
        trail.BindObj(runner);
        for (var i = 0; i < 60; i++)
        {
            runner.Transform.Position += new Vector3(0.05f, 0, 0);
            World.Step();
        }
        var places = runner.AllBelow<Trail_control>().Select(copy => copy.Transform.Position.x).Order().ToList();
        Assert.Equal(3, places.Count);
        // The runner moves 0.05 a frame, and 100 ms are six frames, so copies lie about 0.3 apart.
        // The range leaves room for an interval that ends a frame early or up to two late.
        Assert.All(places.Zip(places.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0.25f, 0.4f));
        Assert.True(places[^1] <= runner.Transform.Position.x);

        Step(2);
        Assert.Empty(runner.AllBelow<Trail_control>());
        Assert.Empty(Errors);
    }
}
