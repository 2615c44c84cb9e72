namespace QinglanValley;

/// <summary>Says why a list is empty. All scroll lists have one: <c>/Nothing: {Label: 还没有装备}</c>.</summary>
public sealed class EmptyNote : Component
{
    /// <summary>Lists are filled anew, and some wait for an answer: nothing flickers meanwhile.</summary>
    private const float SecondsEmpty = 0.3f;

    public Transform m_List = null!;
    public Label m_Note = null!;

    private float emptyFor;

    protected override void OnWake() => m_Note.Enabled = false;

    protected override void OnUpdate()
    {
        emptyFor = IsEmpty() && UIManager.Instance.GetWindow<ConnectingPanel>() is null ? emptyFor + Time.UnscaledDelta : 0;
        m_Note.Enabled = emptyFor > SecondsEmpty;
    }

    private bool IsEmpty()
    {
        foreach (var child in m_List.Children)
            if (child.Owner.Active)
                return false;
        return true;
    }
}
