namespace QinglanValley;

/// <summary>
/// A window of the game. Its template bears the name of its class, and has this class and a canvas on its root;
/// <see cref="UIManager"/> opens it: <c>UIManager.Instance.ShowWindow&lt;MailPanel&gt;()</c>.
/// </summary>
public abstract class UIWindow : UIWindowBase
{
    /// <summary>A window and the canvases in it take the orders up to the next window's.</summary>
    public const int MaxCanvasSortingOrder = 50;

    private const float ModalAlpha = 0.86f, TransparentModalAlpha = 0.85f;

    private static readonly string[] waysBack = ["Back", "Close", "Cancel", "Hide"];

    private static uint m_nextWindowId = 1;

    private bool m_isCreating, m_isClosed;

    public sealed override UIWindowBaseType BaseType => UIWindowBaseType.Window;

    /// <summary>Tells it from all others of this run; 0 until it opens.</summary>
    public uint WindowId { get; private set; }

    /// <summary>What rises while the window opens. Without one it only fades in.</summary>
    public RectTransform? Panel { get; set; }

    /// <summary>Windows below it in its stack are hidden.</summary>
    public virtual bool IsFullScreen => false;

    /// <summary>Nothing of the world is to be seen behind it. A hint for whoever draws the world; windows don't care.</summary>
    public virtual bool IsFullScreenMaskScene => false;

    /// <summary>Each call opens another one.</summary>
    public virtual bool AllowMultiInstance => false;

    /// <summary>Whether the window keeps <see cref="FixedAdditionalOrder"/>, whatever was opened before and after it.</summary>
    public virtual bool IsFixedSortingOrder => false;

    /// <summary>How far over the bottom of its stack.</summary>
    public virtual int FixedAdditionalOrder => 50;

    /// <summary>Whether the window fills the screen, whatever size its template has.</summary>
    public virtual bool NeedCenterUI => true;

    public virtual UIWindowType GetWindowType => UIWindowType.WindowNormal;

    public virtual ModalType GetModalType =>
        IsFullScreen || GetWindowType == UIWindowType.WindowTop ? ModalType.TransparentType : ModalType.NormalType;

    /// <summary>Whether the template moves the window; otherwise it fades in and out like most windows, and is heard.</summary>
    public virtual bool HasOwnMotion => false;

    /// <summary>What is heard as it opens, below the audio folder.</summary>
    public virtual string OpenSound => "ui/open.ogg";

    /// <summary>The button that the Escape key presses: a cross, an arrow or a "no".</summary>
    public virtual Button? WayBack =>
        Owner.AllBelow<Button>().FindLast(static button => Array.Exists(waysBack, way => button.Name.Contains(way, StringComparison.Ordinal)));

    /// <summary>The darkness behind it, if it has one.</summary>
    public Image? ModalImage { get; private set; }

    /// <summary>Grows with each window that is made or raised: whatever one opens while it is made lies over it.</summary>
    internal uint RaisedAt { get; set; }

    /// <summary>Who opened it.</summary>
    public UIManager? UIMgr { get; private set; }

    /// <summary>Where it lies until it is shown anew: the current stack may change meanwhile.</summary>
    internal UIWindowStack Stack { get; set; } = null!;

    public virtual void Close()
    {
        if (m_isCreating)
            m_isClosed = true;
        else
            UIMgr?.CloseWindow(this);
    }

    /// <summary>Gets it ready to be shown. False when it can't be, or closed itself already.</summary>
    internal bool Create(UIManager manager, UIWindowStack stack)
    {
        if (Get<Canvas>() is not { } canvas)
        {
            EngineConsole.Error($"{this} have not a canvas!!");
            return false;
        }
        (UIMgr, Stack, WindowId, RaisedAt) = (manager, stack, m_nextWindowId++, manager.NextRaise());
        canvas.OwnOrder = true;
        m_isCreating = true;
        try
        {
            Spawn();
        }
        catch (Exception e)
        {
            EngineConsole.Exception(e);
            m_isClosed = true;
        }
        m_isCreating = false;
        if (m_isClosed || IsDestroyed)
            return false;
        SetModalState(GetModalType);
        return true;
    }

    private protected override void Leave() => UIMgr?.Forget(this);

    private void SetModalState(ModalType type)
    {
        if (type is not (ModalType.NormalHaveClose or ModalType.TransparentHaveClose))
            return;
        if (UIManager.CreatePrefabInstance(UIManager.TemplateOf("ModalSprite"), Transform) is not { } behind)
            return;
        behind.Transform.SetFirst();
        behind.GetOrAdd<Button>().Clicked = Close;
        ModalImage = behind.GetOrAdd<Image>();
        ModalImage.Color = Color.Black.WithAlpha(type == ModalType.NormalHaveClose ? ModalAlpha : TransparentModalAlpha);
    }
}

/// <summary>What lies behind a window. With a close, that is a dark screen, and a click on it closes the window.</summary>
public enum ModalType
{
    NormalType,
    TransparentType,
    NormalHaveClose,
    TransparentHaveClose,
    NoneType,
}

/// <summary>Among which windows one stands.</summary>
public enum UIWindowType
{
    WindowNormal,
    /// <summary>Over all others: short messages.</summary>
    WindowTop,
    WindowModel,
}

/// <summary>How windows come and go.</summary>
internal static class WindowMotion
{
    private const float OpenSeconds = 0.22f, CloseSeconds = 0.14f, Rise = 24;

    public static void Open(UIWindow window)
    {
        if (window.HasOwnMotion)
            return;
        AudioManager.Instance?.PlayBeside(window.OpenSound);
        var group = window.Owner.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        _ = group.FadeTo(1, OpenSeconds).Unscaled();
        if (window.Panel is not { } panel)
            return;
        var place = panel.AnchoredPosition;
        panel.AnchoredPosition = place - new Vector2(0, Rise);
        _ = panel.AnchoredMoveTo(place, OpenSeconds).Unscaled();
    }

    /// <summary>Destroys it, once it has faded away if it is seen.</summary>
    public static void Close(UIWindow window) => FadeAway(window).Forget();

    private static async Task FadeAway(UIWindow window)
    {
        if (!window.HasOwnMotion && window.Visible && window.Owner.ActiveInHierarchy)
        {
            AudioManager.Instance?.PlayBeside("ui/close.ogg");
            var group = window.Owner.GetOrAdd<CanvasGroup>();
            (group.Interactable, group.BlocksPointer) = (false, false);
            await group.FadeTo(0, CloseSeconds).With(Ease.In).Unscaled();
        }
        window.Owner.Destroy();
    }
}
