namespace ZiruZudidu;

/// <summary>The cast of the film that plays: who is on the stage, and which of them the player leads. It belongs to the stage, and goes with it.</summary>
public sealed class ZiruZudiduManager : EngineSingleton<ZiruZudiduManager>
{
    private const string Loader = "Assets/BuildSource/Prefabs/UI/FilmSceneLoader.prefab", RoleCamera = "Assets/BuildSource/Prefabs/RoleCamera.prefab";
    private const string Player = "Player", Untagged = "Untagged";

    /// <summary>Where nobody sees who waits for his entrance.</summary>
    private static readonly Vector3 offstage = new(-100, -100, -100);

    private readonly Dictionary<string, SceneObject> _roleDictionnary = [];

    [NotAuthored] public StoryConfig? m_CurrentStoryConfig;
    [NotAuthored] public VirtualCamera? m_RoleCamera;

    /// <summary>What follows and steers the role that is the player.</summary>
    [NotAuthored] public SceneObject? m_StudioSceneLoader;

    /// <summary>Brings a cast onto the stage, in place of the one before. They wait out of sight.</summary>
    public void LoadStoryConfig(StoryConfig config)
    {
        foreach (var role in _roleDictionnary.Values)
            role.Alive()?.Destroy();
        _roleDictionnary.Clear();
        m_CurrentStoryConfig = config;
        foreach (var role in config.ShowRoles)
            _roleDictionnary[role.Name] = Create(role);
    }

    public RoleConfigAsset? GetRoleSetting(string name) => m_CurrentStoryConfig?.ShowRoles.Find(role => role.Name == name);

    public SceneObject GetRoleObject(string key) =>
        _roleDictionnary.GetValueOrDefault(key).Alive() ?? throw new KeyNotFoundException("未找到" + key + "的对象，请检查是否有载入故事配置！");

    /// <summary>The one camera that looks at one of the cast. It outlives the scenes.</summary>
    public VirtualCamera GetRoleCamera()
    {
        if (!m_RoleCamera.IsGone())
            return m_RoleCamera;
        m_RoleCamera = World.Scenes.All<VirtualCamera>(includeInactive: true).FirstOrDefault(camera => camera.Owner.Name == nameof(RoleCamera));
        if (m_RoleCamera is null)
        {
            m_RoleCamera = UIManager.CreatePrefabInstance<VirtualCamera>(RoleCamera, null) ?? throw new InvalidOperationException("There is no " + RoleCamera);
            m_RoleCamera.Owner.Name = nameof(RoleCamera);
            World.Scenes.Keep(m_RoleCamera.Owner);
        }
        return m_RoleCamera;
    }

    /// <summary>From now on the player leads this role.</summary>
    public void SetPlayer(string key)
    {
        var role = GetRoleObject(key);
        var player = role.GetOrAdd<K7ScenePlayer>();
        role.Get<CharacterController>()?.Enabled = true;
        role.Tag = Player;
        foreach (var follower in Followers())
            follower.SetPlayer(player);
    }

    /// <summary>The player leads it no longer.</summary>
    public void UnSetPlayer(string key)
    {
        var role = GetRoleObject(key);
        if (role.Get<K7ScenePlayer>() is null)
            throw new InvalidOperationException(key + " isn't the player");
        role.Get<CharacterController>()?.Enabled = false;
        role.Tag = Untagged;
        foreach (var follower in Followers())
            follower.UnsetPlayer();
    }

    /// <summary>The player leads nobody any more.</summary>
    internal void UnSetPlayer()
    {
        foreach (var (key, role) in _roleDictionnary)
        {
            if (role.Alive()?.Tag == Player)
                UnSetPlayer(key);
        }
    }

    protected override void OnWake()
    {
        _roleDictionnary.Clear();
        m_CurrentStoryConfig = null;
        m_StudioSceneLoader = UIManager.CreatePrefabInstance(Loader, null);
    }

    private static SceneObject Create(RoleConfigAsset config)
    {
        var role = config.Prefab.OrThrow("what to show for " + config.Name).Instantiate();
        role.Name = config.Name;
        role.Transform.Position = offstage;
        role.Get<CharacterController>()?.Enabled = false;
        var own = role.Get<Animator>()?.Controller;
        var mixer = role.GetOrAdd<HybridMixer>();
        if (own is not null)
            mixer.Controller.Controller = own;
        else
            mixer.DefaultClip = config.GetDefaultAnimation();
        mixer.PlayDefault();
        return role;
    }

    private IEnumerable<ISetPlayer> Followers() => m_StudioSceneLoader.Alive()?.GetInterfacesInChildren<ISetPlayer>() ?? [];
}

/// <summary>Lets the player walk over a stage. Whoever puts it there says whom he leads.</summary>
public sealed class ZiruZudiduPlayerInputControl : PlayerControl
{
    public void SetPlayer(StudioScenePlayer player) => Lead(player.Owner);
}

/// <summary>Somebody on a stage whom the player can lead between two films.</summary>
public sealed class StudioScenePlayer : ScenePlayer;
