/*
 * Gives lower code a way to open windows without knowing their panel classes. Nearly all of it
 * goes through Open, which may yield null, in which case the follow-up call is skipped. Login and
 * lobby also put the window stack back to its normal index.
 */
namespace QinglanValley;

/// <summary>Opens the windows of this library for the code below it.</summary>
public sealed class GameWindows : IGameWindows
{
    /// <summary>Over the title, which has to come back after a logout.</summary>
    public void ShowLogin() => UITask.RunAndLogError(static async () =>
    {
        // The title is loaded only if it isn't open, and awaited so that it is there before the
        // login panel.
        var scenes = World.Current.Scenes;
        if (!scenes.Open.Any(static scene => scene.Name == "Title"))
            await scenes.Load("Title");
        UIManager.Instance.SetWindowStackIndex(WindowStackIndex.StackNormal);
        Open<LoginPanel>();
    });

    public void ShowOrRestoreLobby()
    {
        // An existing main panel is kept and shown again along with the other windows, not opened
        // anew.
        var windows = UIManager.Instance;
        if (windows.GetWindow<MainPanel>() is null)
        {
            Open<MainPanel>();
            return;
        }
        windows.ShowAllWindows();
        windows.SetWindowStackIndex(WindowStackIndex.StackNormal);
    }

    public void ShowMail() => Open<EmailPanel>();

    public void ShowRole(string key) => Open<RolePanel>()?.ShowRoleInfo(key);
    public void ShowSkill(string key) => Open<RolePanel>()?.ShowSkillInfo(key);
    public void ShowRunRole(string key) => Open<RoguelikeRolePanel>()?.ShowRoleInfo(key);
    public void ShowRunSkill(string key) => Open<RoguelikeRolePanel>()?.ShowSkillInfo(key);

    public void Select<T>(IReadOnlyList<T> items, Action<T> chosen)
    {
        if (Open<SelectPanel>() is not { } panel)
            return;
        // T is known only at run time, so list and callback are matched together to find the right
        // ShowSelection. A new kind of item needs its own case here.
        switch (items, chosen)
        {
            case (IReadOnlyList<EquipmentInstance> pieces, Action<EquipmentInstance> take): panel.ShowSelection(pieces, take); break;
            case (IReadOnlyList<HeroInstance> heroes, Action<HeroInstance> take): panel.ShowSelection(heroes, take); break;
            case (IReadOnlyList<SynchroOrbInstance> orbs, Action<SynchroOrbInstance> take): panel.ShowSelection(orbs, take); break;
            default: throw new ArgumentException($"Nobody chooses among {typeof(T).Name}", nameof(items));
        }
    }

    private static T? Open<T>() where T : UIWindow => UIManager.Instance.ShowWindow<T>();
}
