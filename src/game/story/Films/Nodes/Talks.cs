using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>People speak, one line after the other.</summary>
[StoryInnerNode("对话")]
public sealed class StoryDialogInner : IStoryNodeInner
{
    private const string DefaultHead = "默认";

    public List<NodeSingleDialog> m_Dialogs = [];

    /// <summary>A note of the author.</summary>
    public string m_Content = "";

    public async Task DoExecute(CancellationTokenSource cancelToken)
    {
        if (UIManager.Instance.ShowWindow<UI.DialogPanelUI>() is not { } window)
            return;
        foreach (var line in m_Dialogs)
        {
            await window.Show(line.m_Role, line.m_Content, string.IsNullOrEmpty(line.m_Sprite) ? DefaultHead : line.m_Sprite);
            if (window.IsDestroyed)
                return;
        }
        await window.HideAnimation();
        window.Close();
    }
}

/// <inheritdoc cref="StoryDialogInner"/>
public sealed class StoryNodeDialog : StoryWorkNode
{
    public StoryDialogInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

/// <summary>One line that somebody says in a film.</summary>
public sealed class NodeSingleDialog
{
    public RoleDialogConfigAsset? m_Role;
    public string m_Content = "";

    /// <summary>Which of his faces; the default one when it is empty.</summary>
    public string m_Sprite = "";

    /// <summary>For authors: that face.</summary>
    public Sprite? m_SpriteObj;

    // Kept with the line; it is always read with a click.

    public bool m_IsAside;
    public bool m_IsAutoPlay;
    public float m_AutoDelay = 1;

    /// <summary>For authors to choose from.</summary>
    public static List<string>? GetDialogSpriteList(RoleDialogConfigAsset? role) => role?.GetKeys();

    /// <summary>An author chose another face.</summary>
    public void OnSpriteChanged() => m_SpriteObj = m_Role?.GetHead(m_Sprite);
}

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
        return FirstNodeOfPort($"{nameof(options)} {answer}");
    }
}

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

/// <summary>A picture to press, or a place in one.</summary>
public sealed class ImageSelectItem
{
    // On the screen, 1920 x 1080, from its lower left corner.

    public int X;
    public int Y;

    public string Content = "";

    /// <summary>Otherwise nothing is seen of it.</summary>
    public bool IsShowContent;
}
