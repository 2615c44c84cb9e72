namespace ZiruZudidu;

/// <summary>Somebody asks the player, who answers with a picture or a place; each leads on its own way.</summary>
public sealed class StoryNodeDialogImageSelect : StoryBaseNode
{
    public RoleDialogConfigAsset? m_Role;
    public string content = "";
    [OutPort] public ImageSelectItem[] options = [];

    public override async Task<Node?> Execute(CancellationTokenSource cancelToken)
    {
        if (UIManager.Instance.ShowWindow<UI.DialogPanelUI>() is not { } window)
            return null;
        var answer = await window.ShowImageButton(m_Role, content, options);
        return FirstNodeOfPort($"{nameof(options)} {answer}");
    }
}
