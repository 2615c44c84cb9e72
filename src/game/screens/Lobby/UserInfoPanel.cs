/*
 * Shows the player's name, server and card collection, and edits volumes and anti-aliasing.
 * OnSpawn fills the labels and ties each control to World.Preferences through one of the two Bind
 * methods, so a change is stored at once and there is no step to confirm it.
 */
namespace QinglanValley;

/// <summary>Who plays, and the settings.</summary>
public sealed class UserInfoPanel : UIWindow
{
    public Label m_Text = null!;
    public Label m_CollectText = null!;
    public Button m_LogoutButton = null!;
    public Button m_CancelButton = null!;
    public Slider m_TotalVolumeSlider = null!;
    public Slider m_MusicVolumeSlider = null!;
    public Slider m_SoundVolumeSlider = null!;
    public Toggle m_AntiAliasingToggleLow = null!;
    public Toggle m_AntiAliasingToggleMiddle = null!;
    public Toggle m_AntiAliasingToggleHigh = null!;
    public Toggle m_FXAAAntiAliasingToggleLow = null!;
    public Toggle m_FXAAAntiAliasingToggleMiddle = null!;
    public Toggle m_FXAAAntiAliasingToggleHigh = null!;

    public override ModalType GetModalType => ModalType.TransparentHaveClose;

    protected override void OnSpawn()
    {
        var api = GameHostApiCtrl.Current!;
        var player = api.Root!;
        m_Text.Text = $"{player.Name}  ID:{api.Uid}  服务器:{World.Preferences.GetText("Cur_Server", "未知")}";
        m_CollectText.Text = $"卡牌收集度：{player.CollectedCards}/{PrayBean.GetAllBeans().Count}";
        m_LogoutButton.Clicked = () =>
        {
            Close();
            EventManager.Send(ClientEventID.Logout);
        };
        m_CancelButton.Clicked = Close;

        // The total slider writes its value under both keys but reads only the first when the
        // window opens.
        Bind(m_TotalVolumeSlider, "TotalVolume", "VoiceVolume");
        Bind(m_MusicVolumeSlider, "MusicVolume");
        Bind(m_SoundVolumeSlider, "EffectVolume");

        // Off is stored as 0, but Samples gets at least 1, hence the Max.
        Bind("AntiAliasing", 0, samples => World.Screen.Samples = Math.Max(1, samples), m_AntiAliasingToggleLow, m_AntiAliasingToggleMiddle, m_AntiAliasingToggleHigh);
        // Without an apply action the choice is only stored. The usual 2 marks the middle toggle.
        Bind("FXAAAntiAliasing", 2, null, m_FXAAAntiAliasingToggleLow, m_FXAAAntiAliasingToggleMiddle, m_FXAAAntiAliasingToggleHigh);
    }

    /// <summary>A slider of a volume in percent, with its number beside it.</summary>
    private void Bind(Slider slider, params string[] keys)
    {
        slider.Value = World.Preferences.GetInt(keys[0], 50);
        slider.Label!.Text = $"{slider.Value}";
        slider.Changed = value =>
        {
            // The cast cuts off the fraction: 49.9 is stored, and shown below, as 49.
            foreach (var key in keys)
                World.Preferences.Set(key, (int)value);
            slider.Label!.Text = $"{(int)value}";
            // The preferences say all, whichever of them was changed.
            AudioManager.Instance?.SetTotalVolume(100);
        };
    }

    /// <summary>A choice between none, two and four samples.</summary>
    private void Bind(string key, int usual, Action<int>? apply, params ReadOnlySpan<Toggle> toggles)
    {
        var chosen = World.Preferences.GetInt(key, usual);
        for (var i = 0; i < toggles.Length; i++)
        {
            // Positions 0, 1 and 2 give 0, 2 and 4. A stored number that is none of these leaves
            // all three toggles off.
            var samples = i * 2;
            toggles[i].IsOn = samples == chosen;
            toggles[i].BindToggle(isOn =>
            {
                // The toggle that goes off reports too; only the one that goes on may write, or
                // the old choice could overwrite the new.
                if (!isOn)
                    return;
                World.Preferences.Set(key, samples);
                apply?.Invoke(samples);
            });
        }
    }
}
