namespace QinglanValley;

/// <summary>How a download looks, without one: its bar fills by itself. For developers.</summary>
public sealed class HotPatchingPanel : UIWindow
{
    private const int _loadingTime = 3;

    public ProgressBar m_Slider = null!;
    public Label m_Text = null!;

    private float _time;
    private int intValue = 1;

    public override bool IsFullScreen => true;

    /// <summary>Opens the window. One that is open already counts how often.</summary>
    public static void Test1()
    {
        UIManager.Instance.GetWindow<HotPatchingPanel>()?.Test();
        UIManager.Instance.ShowWindow<HotPatchingPanel>();
    }

    public void Test()
    {
        intValue++;
        EngineConsole.Info(nameof(Test));
        EngineConsole.Info($"{intValue}");
    }

    protected override void OnSpawn() => m_Text.Text = "正在加载中";

    protected override void OnUpdate()
    {
        if (_time >= _loadingTime)
            return;
        _time += Time.Delta;
        m_Slider.Value = _time / _loadingTime;
    }
}
