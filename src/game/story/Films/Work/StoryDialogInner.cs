/*
 * Opens the dialog window and awaits each line in turn, so that one begins only when the one
 * before it is over, then hides and closes the window.
 */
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
            // The window can be destroyed while a line is awaited; there is nothing left to hide
            // or close then.
            if (window.IsDestroyed)
                return;
        }
        await window.HideAnimation();
        window.Close();
    }
}
