namespace Scripts.GameMap.EventsGraph;

/// <summary>People speak, one line after the other.</summary>
public sealed class AVGDialogItem : BaseItem
{
    public List<AVGNodeSingleDialog> m_Dialogs = [];

    public void Add() => m_Dialogs.Add(new());

    protected internal override async Task DoExecute()
    {
        foreach (var line in m_Dialogs)
            await AVGNovel.Say(line);
    }

    public override bool ContainsKey(string key) => key.Length > 0 && m_Dialogs.Exists(line => line.m_Content.Contains(key, StringComparison.Ordinal));
    public override bool NullCheck() => m_Dialogs.Count > 0;
}

/// <summary>Somebody says one line.</summary>
public sealed class AVGDialogSingleItem : BaseItem
{
    public AVGNodeSingleDialog? Dialog;

    protected internal override Task DoExecute() => AVGNovel.Say(Dialog ?? throw new InvalidOperationException("There is nothing to say"));
    public override bool ContainsKey(string key) => key.Length > 0 && Dialog?.m_Content.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => Dialog is not null;
}

/// <summary>The narrator speaks out of the dark.</summary>
public sealed class AVGScreenTextItem : BaseItem
{
    /// <summary>Seconds until it is dark, and until it is light again.</summary>
    public float Time;
    public string Content = "";

    protected internal override async Task DoExecute()
    {
        var dark = UIManager.Instance.ShowWindow<BlackPanel>()!;
        await dark.DoChangeScreen(isLight: false, Time);
        await AVGNovel.Say(new() { m_Content = Content, m_IsAside = true });
        UIManager.Instance.GetWindow<global::UI.DialogPanelUI>()?.Close();
        await dark.DoChangeScreen(isLight: true, Time);
        dark.Close();
    }

    public override bool ContainsKey(string key) => Content.Contains(key, StringComparison.Ordinal);
    public override bool NullCheck() => !string.IsNullOrEmpty(Content);
}

/// <summary>Something strikes the one who speaks: it pops up over him.</summary>
public sealed class AVGEmotionItem : BaseItem
{
    protected internal override Task DoExecute()
    {
        AVGNovel.ShowEmotion();
        return Task.CompletedTask;
    }
}

/// <summary>Somebody comes before the background, or does something there, or goes. The story doesn't wait for him.</summary>
public sealed class AVGSingleAnimItem : BaseItem
{
    public AVGRoleSetting? RoleConfig;
    public bool HideModel;

    /// <summary>0 to 2, from left to right.</summary>
    public int ModelPos;

    /// <summary>The name of a clip, such as "talk".</summary>
    public string Posture = "";

    protected internal override Task DoExecute()
    {
        var role = RoleConfig ?? throw new InvalidOperationException("Nobody is named who could be seen");
        if (HideModel)
            AVGNovel.HideModel(role);
        else
            AVGNovel.ShowModel(role, ModelPos, Posture);
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => RoleConfig?.Name.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => RoleConfig is not null;
}

/// <summary>Whoever speaks shows another face.</summary>
public sealed class AVGChangeRoleHeadItem : BaseItem
{
    public Sprite? m_RoleHead;

    protected internal override Task DoExecute()
    {
        if (m_RoleHead is not null)
            UIManager.Instance.GetWindow<global::UI.DialogPanelUI>()?.characterImage.Sprite = m_RoleHead;
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => m_RoleHead?.Name.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => m_RoleHead is not null;
}

/// <summary>Another picture behind those who speak.</summary>
public sealed class AVGChangeBGItem : BaseItem
{
    public Sprite? m_BackGroundSprite;

    /// <summary>Seconds for which the story waits.</summary>
    public float Time;

    /// <summary>Nothing of before stays.</summary>
    public bool ClearAll;

    protected internal override Task DoExecute() => AVGNovel.ShowBackground(m_BackGroundSprite, Time, ClearAll);
    public override bool ContainsKey(string key) => m_BackGroundSprite?.Name.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => m_BackGroundSprite is not null;
}

/// <summary>The screen goes black, or appears again.</summary>
public sealed class AVGSetCoverItem : BaseItem
{
    private const float Seconds = 0.5f;

    public bool IsShow;

    protected internal override async Task DoExecute()
    {
        var cover = UIManager.Instance.ShowWindow<BlackPanel>()!;
        await cover.DoChangeScreen(!IsShow, Seconds);
        // A clear one would still hide what lies below.
        if (!IsShow)
            cover.Close();
    }
}

/// <summary>The background shakes.</summary>
public sealed class AVGShakeItem : BaseItem
{
    /// <summary>Seconds.</summary>
    public float Time;
    public float Strength;

    protected internal override async Task DoExecute()
    {
        if (UIManager.Instance.GetWindow<AVGBackground>() is { } background)
            await background.m_Background.Transform.Shake(Time, Strength);
    }
}

/// <summary>Another sound in place of the music, again and again.</summary>
public abstract class AVGSoundItem : BaseItem
{
    private protected abstract AudioClip? Sound { get; }
    private protected abstract float FadeSeconds { get; }

    public override bool ContainsKey(string key) => Sound?.Name.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => Sound is not null;

    protected internal override Task DoExecute()
    {
        AudioManager.Instance!.PlayBGM(Sound ?? throw new InvalidOperationException("There is nothing to play"), FadeSeconds, recordBGM: false);
        return Task.CompletedTask;
    }
}

/// <inheritdoc/>
public sealed class AVGPlayBGMItem : AVGSoundItem
{
    public AudioClip? BGM;

    private protected override AudioClip? Sound => BGM;
    private protected override float FadeSeconds => 0.5f;
}

/// <inheritdoc/>
public sealed class AVGPlaySEItem : AVGSoundItem
{
    public AudioClip? SE;

    private protected override AudioClip? Sound => SE;
    private protected override float FadeSeconds => 0;
}

/// <summary>Takes away what lies over the map.</summary>
public sealed class AVGUIControlItem : BaseItem
{
    public ControlType m_ControlType;

    protected internal override Task DoExecute()
    {
        AVGNovel.Close();
        return Task.CompletedTask;
    }

    public enum ControlType
    {
        HideAll = 0,
    }
}
