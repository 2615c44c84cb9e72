namespace BattleSample;

/// <summary>
/// A battle without rules: the real scenes, filled with values that never change, and fighters who repeat their blows. It
/// shows how the battle screen looks, and what a battle does to fill it.
/// </summary>
public sealed class SampleBattle : Component
{
    private const float Round = 3;

    private static readonly SampleFighter[] fighters =
    [
        new("shi_pan", -0.4f, 0.4f),
        new("mo_zhezhi", 1.7f, -3.4f, Does: "attack", At: 0.5f),
        new("qi_ye", -4.6f, -2.2f, Does: "attack", At: 0.36f),
        new("wen_sheng", -5.6f, 1.6f, Does: "cast"),
        new("shanfei_dao", 4.0f, -3.4f, IsEnemy: true, Does: "hit", At: 0.7f),
        new("dun_ding", 3.4f, 0.5f, IsEnemy: true),
        new("shanfei_gong", 6.6f, 2.2f, IsEnemy: true, Does: "attack", At: 0.48f),
        new("duan_bei", 7.9f, -2, IsEnemy: true),
    ];

    private readonly List<BattleRoleView> views = [];
    private float time;

    /// <summary>Opens the scenes and lets the battle go on from there.</summary>
    public static SampleBattle Show(World world)
    {
        _ = world.Scenes.Load("Assets/Scenes/BattleScenes/Level01_Mansion").Result;
        return new SceneObject("sample battle").Add<SampleBattle>();
    }

    protected override void OnWake()
    {
        foreach (var fighter in fighters)
            views.Add(Create(fighter));
    }

    protected override void OnUpdate()
    {
        var before = time;
        time += Time.Delta;
        for (var i = 0; i < fighters.Length; i++)
        {
            var (does, at) = (fighters[i].Does, fighters[i].At);
            if (does.Length > 0 && (before == 0 || before < at) && time >= at)
                Play(views[i], does);
        }
        if (time > Round)
            time = 0;
    }

    private BattleRoleView Create(SampleFighter fighter)
    {
        var view = Load<BattleRoleView>("Battle/Prefabs/BattleRole.prefab").Instantiate();
        view.Name = fighter.Key;
        view.Transform.Position = new(fighter.X, 0, fighter.Z);
        view.Transform.Euler = new(0, fighter.IsEnemy ? -90 : 90, 0);
        view.ShowModel(Load<SceneObject>($"RoleModels/{fighter.Key}.prefab"), Load<AnimationController>("Animations/humanoid.controller"));
        return view;
    }

    private void Play(BattleRoleView view, string clip)
    {
        var mixer = view.m_Animator.Owner.GetOrAdd<HybridMixer>();
        mixer.Play(Load<AnimationClip>($"Clips/{clip}.anim"), 0.1f).Ended = () => mixer.PlayDefault(0.1f);
    }

    private T Load<T>(string key) where T : class =>
        World.Assets.Get<T>($"Assets/BuildSource/{key}") ?? throw new FileNotFoundException($"There is no {key}");
}
