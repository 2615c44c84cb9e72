namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody says a line.</summary>
public sealed class K7NodeTalk : K7SimpleNode
{
    /// <summary>Called like the one who speaks.</summary>
    public Sprite? character;
    public string content = "";

    protected internal override Task DoExecute() => Staging.DialogPanel.Show(character?.Name, content, callback: null);
}

/// <summary>One line that somebody says.</summary>
public sealed class K7NodeSingleDialog
{
    public RpgCharacterSetting? m_Role;
    public string m_Content = "";

    /// <summary>Whether the line goes by itself, after <see cref="m_AutoDelay"/> seconds.</summary>
    public bool m_IsAutoPlay;

    /// <summary>0.5 to 10.</summary>
    public float m_AutoDelay = 1;
}

/// <summary>People speak, one line after the other.</summary>
public class qK7NodeDialogs : BaseItem
{
    public List<K7NodeSingleDialog> m_Dialogs = [];

    protected internal override Task DoExecute() => Staging.Say(m_Dialogs);
}

/// <summary>What the narrator says.</summary>
public sealed class K7NodeAsideDialog : K7SimpleNode
{
    public string m_Dialog = "";

    protected internal override async Task DoExecute()
    {
        await Frame.End();
        if (World.Current.Scenes.First<DialogPanelUI>() is { } panel)
            await panel.ShowAside(m_Dialog);
    }
}

/// <summary>Somebody asks the player; each answer leads on its own way.</summary>
public sealed class K7NodeSelectV2 : K7BaseNode
{
    public RpgCharacterSetting? character;
    public string content = "";
    [OutPort] public string[] options = [];

    public override async Task<Node?> Play() =>
        FirstNodeOfPort($"{nameof(options)} {await Staging.DialogPanel.ShowSelect(character, content, options)}");
}

/// <inheritdoc cref="K7NodeSelectV2"/>
public sealed class K7NodeSelect : K7BaseNode
{
    /// <summary>Called like the one who asks.</summary>
    public Sprite? character;
    public string content = "";
    [OutPort] public string[] options = [];

    public override async Task<Node?> Play() =>
        FirstNodeOfPort($"{nameof(options)} {await Staging.DialogPanel.ShowSelect(character?.Name, content, options)}");
}

/// <summary>A mood pops up over somebody.</summary>
public sealed class K7NodeEmotionTag : K7SimpleNode
{
    public Sprite? m_TagSprite;
    [InPort] public Transform? m_Parent;
    public Vector3 m_Offset;
    public float m_Duration = 1.5f;

    /// <summary>The graph goes on when it is gone.</summary>
    public bool m_IsBlock = true;

    protected internal override Task DoExecute() =>
        Staging.ShowEmotion(m_TagSprite, GetInputValue(nameof(m_Parent), m_Parent), m_Offset, m_Duration, m_IsBlock);
}
