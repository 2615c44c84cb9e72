/*
 * Takes a new player's name, tests it locally with WrongWith and only then hands it to Confirmed.
 * Both answer with a complaint, or null if content, so Confirm treats them alike.
 */
using System.Text.RegularExpressions;

namespace QinglanValley;

/// <summary>Asks a new player for his name.</summary>
public sealed partial class RoleForm : LoginForm
{
    public TextField m_RoleNameInputField = null!;
    public Button m_CreateRoleButton = null!;
    public Button m_HideCreateRoleComButton = null!;

    /// <summary>Gets a name as names have to be, and tells what is wrong with it all the same.</summary>
    public Func<string, Task<string?>> Confirmed { get; set; } = static _ => Task.FromResult<string?>(null);

    public void Open()
    {
        Show(true);
        m_RoleNameInputField.Text = "";
        m_RoleNameInputField.TakeFocus();
        LoginPanel.Track("show_create_name");
    }

    protected override void OnWake()
    {
        m_CreateRoleButton.Clicked = () => UITools.BlockUIConnectTask(Confirm);
        m_HideCreateRoleComButton.Clicked = Close;
        Confirms(m_RoleNameInputField, m_CreateRoleButton);
    }

    private async Task Confirm()
    {
        var name = m_RoleNameInputField.Text;
        // The host is asked only if WrongWith found nothing. Null from both means the name was
        // taken, and there is nothing left to show.
        if ((WrongWith(name) ?? await Confirmed(name)) is not { } complaint || this.IsGone())
            return;
        UITools.DisplayPopInfo(complaint, PopKind.Refusal);
        m_RoleNameInputField.TakeFocus();
    }

    /// <summary>
    /// The first rule broken is the one told: "7a" hears about the digit, not its length. The test
    /// for an empty name must come first, because name[0] would throw.
    /// </summary>
    private static string? WrongWith(string name) =>
        name.Length == 0 ? "名字不能为空"
        : name.Contains(' ') ? "名字不能包含空格"
        : char.IsAsciiDigit(name[0]) ? "名字不能以数字开头"
        : SpecialCharacter().IsMatch(name) ? "名字不能包括特殊字符"
        : name.Length is < 3 or > 6 ? "名字长度必须在3-6个字符之间"
        : null;

    [GeneratedRegex("[^a-zA-Z0-9\u4e00-\u9fa5]")]
    private static partial Regex SpecialCharacter();
}
