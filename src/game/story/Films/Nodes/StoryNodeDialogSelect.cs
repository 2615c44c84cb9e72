/*
 * Shows a question in the dialog window and follows the port of the answer.
 */
namespace ZiruZudidu;

/// <summary>Somebody asks the player; each answer leads on its own way.</summary>
public sealed class StoryNodeDialogSelect : StoryBaseNode
{
    public RoleDialogConfigAsset? m_Role;
    public string content = "";
    [OutPort] public string[] options = [];

    public override async Task<Node?> Execute(CancellationTokenSource cancelToken)
    {
        if (UIManager.Instance.ShowWindow<UI.DialogPanelUI>() is not { } window)
            return null;
        var answer = await window.ShowSelect(m_Role, content, options);
        // The port's name joins the field's name and the answer, so renaming options changes which
        // port is sought.
        return FirstNodeOfPort($"{nameof(options)} {answer}");
    }
}
