using KXFrameWork.Rpc;
using RV58.Bean;

namespace QinglanValley;

/// <summary>The dialogs that all screens use. Whoever awaits one goes on when it is gone, however that happens.</summary>
public static class UITools
{
    private const string ButtonTemplate = "Common/Buttons/CommonButton", BonusTemplate = "Items/BonusItem";
    private const float DoubleClickSeconds = 0.25f, DoubleClickPixels = 10;

    private static IGameWindows? Windows => Solo<IGameWindows>.One;

    // Messages.

    public static void ShowConfirmBox(string text, Action? confirm = null) => Open<MessageBox>()?.ShowConfirm(text, confirm);

    public static void ShowMessageBox(string text, Action? confirm, Action? cancel) => Open<MessageBox>()?.ShowMessage(text, confirm, cancel);

    /// <summary>True only when the player confirms.</summary>
    public static Task<bool> ShowMessageBoxAsync(string text) => Open<MessageBox>()?.FrameTaskShowMessage(text) ?? Task.FromResult(false);

    /// <summary>For a "no" that is for good, too: null when the player gave no answer, but closed the game, say.</summary>
    public static Task<bool?> AskAsync(string text)
    {
        if (Open<MessageBox>() is not { } box)
            return Task.FromResult<bool?>(null);
        var answer = new TaskCompletionSource<bool?>();
        box.ShowMessage(text, () => answer.SetResult(true), () => answer.SetResult(false), () => answer.SetResult(null));
        return answer.Task;
    }

    /// <inheritdoc cref="ShowMessageBoxAsync"/>
    public static Task<bool> ShowAsyncMessageBox(string text) => ShowMessageBoxAsync(text);

    public static async Task ShowConfirmBoxAsync(string text)
    {
        if (Open<MessageBox>() is { } box)
            await box.FrameTaskShowMessage(text, canCancel: false);
        await Frame.Next();
    }

    /// <summary>A message that goes by itself.</summary>
    public static void DisplayPopInfo(string text, PopKind kind = PopKind.Note) => Open<PopInfo>()?.Show(text, kind);

    public static void ShowHintMessage(string title, string message) => Open<HintInfoWindow>()?.Show(title, message);

    // Waits.

    public static void ShowEffectLoading(string? text, float seconds, Action? done) => Open<EffectLoadingPanel>()?.ShowLoading(text, done, seconds);

    public static Task ShowEffectLoadingAsync(string? text, float seconds) => Open<EffectLoadingPanel>()?.ShowLoadingAsync(text, seconds) ?? Task.CompletedTask;

    /// <summary>What the task brings, but not before the bar was full.</summary>
    public static async Task<T> WithLoadingUI<T>(Task<T> task, string? text, float seconds)
    {
        await Task.WhenAll(task, ShowEffectLoadingAsync(text, seconds));
        return await task;
    }

    /// <summary>Covers the screen until <see cref="HideConnect"/>, or the panel's Close, is called once for each call of this.</summary>
    public static ConnectingPanel? ShowConnect()
    {
        var cover = Open<ConnectingPanel>()?.Use();
        // The server may be waiting for an answer.
        if (UIManager.Instance.GetWindow<MessageBox>() is not null)
            Open<MessageBox>();
        return cover;
    }

    public static void HideConnect() => UIManager.Instance.GetWindow<ConnectingPanel>()?.Close();

    /// <summary>Covers the screen while a server works on something. What fails is logged.</summary>
    public static void BlockUIConnectTask(Func<Task> task)
    {
        var (time, input) = (World.Current.Time, World.Current.Input);
        var (begun, place) = (time.UnscaledNow, input.PointerPosition);
        UnlessEnding(Covered(async () =>
        {
            await task();
            // The second half of a double click isn't meant for what the answer has changed.
            await Frame.Until(() => time.UnscaledNow >= begun + DoubleClickSeconds || Vector2.Distance(input.PointerPosition, place) > DoubleClickPixels);
        })).CatchAndLog();
    }

    /// <summary>Covers the screen for those who go on afterwards: what fails reaches them.</summary>
    public static async Task Covered(Func<Task> task)
    {
        var cover = ShowConnect();
        try
        {
            await task();
        }
        finally
        {
            cover?.Close();
        }
    }

    /// <summary>A game that ends closes its own links, and calls that were under way fail.</summary>
    private static async Task UnlessEnding(Task task)
    {
        try
        {
            await task;
        }
        catch (RpcExceptionClient e) when (e.ErrorCode == ErrorCode.NotConnected && ApplicationEventHub.IsQuiting)
        {
        }
    }

    // Other screens.

    /// <summary>Lets the player choose a piece of equipment, a hero or an orb.</summary>
    public static void ShowSelect<T>(IReadOnlyList<T> items, Action<T> chosen) => Windows?.Select(items, chosen);

    /// <summary>The hero or skill of a card; nothing for a card that doesn't exist.</summary>
    public static void ShowCardInfo(string key)
    {
        switch (Gamecard.GetCard(key)?.type)
        {
            case null: break;
            case 1: ShowRoleInfo(key); break;
            case 2: ShowSkillInfo(key); break;
            case var type: throw new ArgumentOutOfRangeException(nameof(key), type, "This card is neither a hero nor a skill");
        }
    }

    public static void ShowRoleInfo(string key) => Windows?.ShowRole(key);
    public static void ShowSkillInfo(string key) => Windows?.ShowSkill(key);
    public static void ShowRoguelikeRoleInfo(string key) => Windows?.ShowRunRole(key);
    public static void ShowRoguelikeSkillInfo(string key) => Windows?.ShowRunSkill(key);
    public static void ShowEmailPanel() => Windows?.ShowMail();

    /// <summary>Without any reward there is nothing to look at.</summary>
    public static void ShowBonusPanel(IEnumerable<BonusShowInfo> rewards, Action? closed)
    {
        if (rewards.Any())
            Open<ShowBonusPanel>()?.SetBonusData(rewards, closed);
        else
            closed?.Invoke();
    }

    /// <summary>
    /// Ends when the player has closed the rewards, or all windows were closed: a frame later, so that whoever waits sees which are gone.
    /// </summary>
    public static async Task ShowBonusPanelAsync(IEnumerable<BonusShowInfo> rewards)
    {
        if (rewards.Any() && Open<ShowBonusPanel>() is { } panel)
        {
            panel.SetBonusData(rewards, null);
            await panel.Closed;
        }
        await Frame.Next();
    }

    // Parts of screens. They stand in the scene until they are given a parent.

    public static Button CreateCommonButton(string text, Action? clicked, Transform? parent = null)
    {
        var button = Create<Button>(ButtonTemplate, parent);
        button.Label!.Text = text;
        button.Clicked = clicked;
        return button;
    }

    public static BonusItemUI CreateBonusItem(BonusShowInfo reward, Transform? parent = null)
    {
        var item = Create<BonusItemUI>(BonusTemplate, parent);
        item.BindInstance(reward);
        return item;
    }

    private static T Create<T>(string template, Transform? parent) where T : Component =>
        UIManager.CreatePrefabInstance<T>(UIManager.TemplateOf(template), parent) ?? throw new InvalidOperationException($"The template {template} is missing");

    private static T? Open<T>() where T : UIWindow => UIManager.Instance.ShowWindow<T>();
}
