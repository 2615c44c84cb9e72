namespace QinglanValley;

/// <summary>The red dot of a button: something new is behind it.</summary>
public sealed class DotBinder : Component
{
    public Image m_DotImage = null!;
    public Label? m_Text;

    private Func<bool>? check;

    public void SetCheckRedDotFunc(Func<bool> check) => this.check = check;

    public void OnCheckRedDot() => IsShowDot(check?.Invoke() ?? false);

    public void IsShowDot(bool isShow) => m_DotImage.Owner.Active = isShow;
}
