/*
 * Fills one entry of a dungeon list with picture, name and lock, and hands its click to the
 * callback that the list supplies.
 */
namespace QinglanValley;

/// <summary>A dungeon in a list.</summary>
public sealed class FarmFieldItem : Component
{
    public const string IconFolder = "Assets/BuildSource/UIResource/FarmIcon/";

    public Image m_Icon = null!;
    public SceneObject m_Lock = null!;
    public SceneObject m_HighLight = null!;
    public Label m_NameText = null!;

    public void Init(string? icon, string? name, bool isLock, Action? callback)
    {
        m_Icon.Sprite = World.Current.Assets.Get<Sprite>($"{IconFolder}{icon}.png");
        m_NameText.Text = name ?? "";
        m_Lock.Active = isLock;
        // A new entry starts unmarked; the list marks the chosen one afterwards.
        SetStatus(false);
        Get<Button>()!.Clicked = callback;
    }

    public void SetStatus(bool isSelect) => m_HighLight.Active = isSelect;
}
