namespace K7.GameMap;

/// <summary>
/// What the scripts of a map do to it. An operation with a callback calls it in every outcome, so that a script that waits goes on.
/// </summary>
public static class K7LuaBridge
{
    private static GameData runtime => GameHostApiCtrl.Current?.Root ?? throw new InvalidOperationException("还没有登录");

    private static Scenes Scenes => World.Current.Scenes;

    private static DialogPanelUI Panel => Scenes.First<DialogPanelUI>() ?? throw new InvalidOperationException($"场景里没有{nameof(DialogPanelUI)}");

    /// <summary>One line of somebody, by the key of his portrait; of a narrator without one.</summary>
    public static void Talk(string? role, string content, Action? onFinished)
    {
        var panel = Panel;
        UITask.RunAndLogError(() => panel.Show(role, content, onFinished));
    }

    /// <param name="callback">Gets the place of the answer, from 0.</param>
    public static void Select(string? role, string content, LuaTable table, Action<int>? callback)
    {
        var panel = Panel;
        var answers = ScriptEnvironment.ToStrList(table) ?? throw new ArgumentException("选项必须都是文字", nameof(table));
        UITask.RunAndLogError(async () =>
        {
            // Nobody is told any more when the map is gone.
            if (await panel.ShowSelect(role, content, answers) is >= 0 and var answer)
                callback?.Invoke(answer);
        });
    }

    /// <summary>Nothing leads there yet.</summary>
    public static void JumpToScene(string sceneName)
    {
    }

    /// <summary>Whether a step of the story has set it for this player.</summary>
    public static bool HasFlag(string flag) => runtime.RpgData.GetDomainParas().Contains(flag);

    /// <summary>The player leaves the map, also when the game host doesn't hear of it.</summary>
    public static void QuitGameMap(Action? callback) => Run(
        async () =>
        {
            var (loader, control) = (Scenes.First<K7SceneLoader>(), Scenes.First<K7PlayerInputControl>());
            // He is on his way: until the host knows, nothing else begins here.
            control?.SetControlable(false);
            try
            {
                if (loader is not null)
                    await loader.DoCommit();
            }
            finally
            {
                loader.Alive()?.Quit();
                control.Alive()?.SetControlable(true);
            }
            return true;
        },
        false,
        _ => callback?.Invoke());

    /// <summary>Has the game host tell the next step of an event's story.</summary>
    public static void ServerStory(LuaContext luaContext, string func, Action<ServerStoryResult>? callback) => Run(
        () => (GameHostApiCtrl.Current ?? throw new InvalidOperationException("还没有登录")).ExecuteServerStory(luaContext.luaFile ?? "", func),
        new() { Code = ServerCode.ERROR, Msg = "" },
        callback);

    public static void PlayAnimationAwait(SceneObject obj, string animation, Action? onFinished)
    {
        // Nobody waits for a motion that nobody sees.
        if (Animator(obj, "DisplayPlayAnimation")?.PlayAnimation(animation, null, reverse: false) is { } motion && obj.ActiveInHierarchy)
            Run(() => motion.Finished, false, _ => onFinished?.Invoke());
        else
            onFinished?.Invoke();
    }

    /// <summary>As it is at the end of the animation, or at its start.</summary>
    public static void SetAnimationPose(SceneObject obj, string animation, bool isOpen, Action? onFinished)
    {
        Animator(obj, "SetAnimationState")?.SetAnimationPose(animation, isOpen ? 1 : 0);
        onFinished?.Invoke();
    }

    public static void PlayAnimation(SceneObject obj, string animation) => Animator(obj, "DisplayPlayAnimation")?.PlayAnimation(animation, null, reverse: false);

    /// <summary>The player leads the next one.</summary>
    public static void SwitchPlayer()
    {
        if (K7GameSceneConfig.Current is { } map)
            map.DoSwitchPlayer();
        else
            Mini.Error("找不到K7GameSceneConfig，无法调用SwitchPlayer");
    }

    private static K7SceneAnimator? Animator(SceneObject obj, string operation)
    {
        var animator = obj.Get<K7SceneAnimator>();
        if (animator is null)
            Mini.Error($"错误，调用了{operation}但是没有配置K7SceneAnimator组件");
        return animator;
    }

    private static void Run<T>(Func<Task<T>> work, T failed, Action<T>? callback)
    {
        UITask.RunAndLogError(Go);

        async Task Go()
        {
            var answer = failed;
            try
            {
                answer = await work();
            }
            finally
            {
                callback?.Invoke(answer);
            }
        }
    }
}
