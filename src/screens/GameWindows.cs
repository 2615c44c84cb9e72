namespace QinglanValley;

/// <summary>Opens the game's screens for code that doesn't know them.</summary>
public sealed class GameWindows : IGameWindows
{
    private const string Title = "Assets/Scenes/Title";

    /// <summary>Over the title, which has to come back after a logout.</summary>
    public void ShowLogin() => UITask.RunAndLogError(static async () =>
    {
        var scenes = World.Current.Scenes;
        if (!scenes.Open.Any(static scene => scene.Name == "Title"))
            await scenes.Load(Title);
        UIManager.Instance.SetWindowStackIndex(WindowStackIndex.StackNormal);
        UIManager.Instance.ShowWindow<LoginPanel>();
    });

    public void ShowOrRestoreLobby()
    {
        var windows = UIManager.Instance;
        if (windows.GetWindow<MainPanel>() is null)
        {
            windows.ShowWindow<MainPanel>();
            return;
        }
        windows.ShowAllWindows();
        windows.SetWindowStackIndex(WindowStackIndex.StackNormal);
    }

    public void ShowMail() => UIManager.Instance.ShowWindow<EmailPanel>();

    public void ShowRole(string key) => UIManager.Instance.ShowWindow<RolePanel>()?.ShowRoleInfo(key);
    public void ShowSkill(string key) => UIManager.Instance.ShowWindow<RolePanel>()?.ShowSkillInfo(key);
    public void ShowRunRole(string key) => UIManager.Instance.ShowWindow<RoguelikeRolePanel>()?.ShowRoleInfo(key);
    public void ShowRunSkill(string key) => UIManager.Instance.ShowWindow<RoguelikeRolePanel>()?.ShowSkillInfo(key);

    public void Select<T>(IReadOnlyList<T> items, Action<T> chosen)
    {
        var panel = UIManager.Instance.ShowWindow<SelectPanel>();
        switch (items, chosen)
        {
            case (IReadOnlyList<EquipmentInstance> pieces, Action<EquipmentInstance> take): panel?.ShowSelection(pieces, take); break;
            case (IReadOnlyList<HeroInstance> heroes, Action<HeroInstance> take): panel?.ShowSelection(heroes, take); break;
            case (IReadOnlyList<SynchroOrbInstance> orbs, Action<SynchroOrbInstance> take): panel?.ShowSelection(orbs, take); break;
            default: throw new ArgumentException($"Nobody can choose a {typeof(T).Name}");
        }
    }
}
