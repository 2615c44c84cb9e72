namespace QinglanValley;

/// <summary>
/// A window of the game. Its template bears the name of its class, and has this class and a canvas on its root;
/// <see cref="UIManager"/> opens it: <c>UIManager.Instance.ShowWindow&lt;MailPanel&gt;()</c>.
/// </summary>
public abstract class UIWindow : UIWindowBase
{
    /// <summary>What rises while the window opens. Without one it only fades in.</summary>
    public RectTransform? Panel { get; set; }

    /// <summary>Windows below it in its stack are hidden.</summary>
    public virtual bool IsFullScreen => false;

    /// <summary>Each call opens another one.</summary>
    public virtual bool AllowMultiInstance => false;

    public virtual UIWindowType GetWindowType => UIWindowType.WindowNormal;

    public virtual ModalType GetModalType =>
        IsFullScreen || GetWindowType == UIWindowType.WindowTop ? ModalType.TransparentType : ModalType.NormalType;

    /// <summary>Its template moves it; otherwise it fades in and out like most windows, and is heard.</summary>
    public virtual bool HasOwnMotion => false;

    /// <summary>What is heard as it opens, below the audio folder.</summary>
    public virtual string OpenSound => "ui/open.ogg";

    /// <summary>Its place among all windows. What lies on canvases of their own in it moves along.</summary>
    public int SortingOrder
    {
        get => Canvas.Order;
        set
        {
            var by = value - Canvas.Order;
            if (by == 0)
                return;
            foreach (var canvas in Owner.AllBelow<Canvas>(includeInactive: true))
                canvas.Order += by;
        }
    }

    internal Canvas Canvas => Get<Canvas>()!;

    public virtual void Close() => UIManager.Instance.CloseWindow(this);
}
