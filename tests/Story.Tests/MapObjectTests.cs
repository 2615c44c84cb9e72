namespace Story.Tests;

public sealed class MapObjectTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void Somebody_walks_by_himself_again_when_the_last_part_of_the_story_lets_go()
    {
        var who = new SceneObject("who");
        var (body, agent) = (who.Add<CharacterController>(), who.Add<NavigationAgent>());
        agent.Enabled = false;
        var first = new CharacterMoveHelper(who);
        var second = new CharacterMoveHelper(who);
        first.Dispose();
        Assert.False(body.Enabled);
        second.Dispose();
        second.Dispose();
        Assert.Equal((true, false), (body.Enabled, agent.Enabled));
    }

    [Fact]
    public void A_name_that_is_there_twice_names_nothing()
    {
        var table = new SceneObject("table").Add<SceneObjectBindingV2>();
        var (door, other) = (new SceneObject("door"), new SceneObject("other"));
        table.Groups = [new() { Group = "things", Bindings = [new() { Key = "door", Obj = door }, new() { Key = "twice", Obj = door }, new() { Key = "twice", Obj = other }] }];
        SceneBindingOption.LinkSceneConfig();
        Assert.Same(door, new SceneBindingOption { m_Group = "things", m_BindingKey = "door" }.TheFinalObj());
        Assert.Null(new SceneBindingOption { m_Group = "things", m_BindingKey = "twice" }.TheFinalObj());
        Assert.Null(new SceneBindingOption { m_Group = "people", m_BindingKey = "door" }.TheFinalObj());

        var part = SceneObject.Detached("part");
        part.Add<SceneBindingOverrideV2>().Bindings = [new() { Key = "door", Obj = other }];
        part.Enter(world.Scenes.Active);
        Assert.Same(other, table.GetObj("things", "door"));
    }

    [Theory]
    [InlineData(0, 2, true)]
    [InlineData(0, -2, false)]
    [InlineData(2, 1.3f, true)]
    [InlineData(2, 1, false)]
    [InlineData(0, 4, false)]
    public void An_event_is_offered_when_it_is_near_and_before_the_player(float x, float z, bool isOffered)
    {
        new SceneObject("panel").Add<EventTriggerPanelUI>().buttons = [];
        var control = new SceneObject("control");
        control.Add<K7PlayerInputControl>();
        control.Add<PlayerViewDetector>().SetPlayer(new SceneObject("player").Add<K7ScenePlayer>());
        var place = new SceneObject("place") { Layer = "GameEvent" };
        place.Transform.Position = new(x, 0, z);
        place.Add<SphereCollider>().Radius = 0.1f;
        var bell = place.Add<Bell>();
        world.Step(0.05f);
        world.Step(0.05f);
        Assert.Equal(isOffered, bell.HasRung);
    }

    /// <summary>Rings as soon as somebody sees it.</summary>
    private sealed class Bell : Component, IGameEvent
    {
        public bool HasRung { get; private set; }

        public void OnTrigger() => HasRung = true;
        public GameEventInteraction GetInteraction() => new("", IsAutoTrigger: true);
        public string GetObjectName() => Name;
    }
}
