namespace QinglanValley;

/// <summary>A bar that fills in a given time, for waits that players should feel.</summary>
public sealed class EffectLoadingPanel : UIWindow
{
    /// <summary>How long the full bar is seen.</summary>
    private const float FullSeconds = 0.5f;

    public Label m_Text = null!;
    public Image m_ProgressBar = null!;

    private float _time, _targetTime, _width;
    private bool _isShow;
    private Action? _callback;

    public void ShowLoading(string? text, Action? callback, float seconds)
    {
        _callback = callback;
        Begin(text, seconds);
    }

    /// <summary>Ends when the window is gone.</summary>
    public Task ShowLoadingAsync(string? text, float seconds)
    {
        Begin(text, seconds);
        return Closed;
    }

    public override void Close()
    {
        base.Close();
        var callback = _callback;
        _callback = null;
        callback?.Invoke();
    }

    protected override void OnSpawn() => _width = m_ProgressBar.Rect.Width;

    protected override void OnUpdate()
    {
        if (!_isShow)
            return;
        _time += Time.Delta;
        Fill();
        if (_time >= _targetTime + FullSeconds)
        {
            _isShow = false;
            Close();
        }
    }

    private void Begin(string? text, float seconds)
    {
        (_time, _targetTime, _isShow) = (0, seconds, true);
        if (!string.IsNullOrEmpty(text))
            m_Text.Text = text;
        Fill();
    }

    private void Fill() => m_ProgressBar.Rect.Width = _width * (_time < _targetTime ? _time / _targetTime : 1);
}
