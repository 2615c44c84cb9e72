/*
 * Runs story scenes told in pictures and checks what the reader sees of them. Acts are started
 * with DoExecute, and their effects are read back through UIManager, which holds the open windows:
 * the background with its role models and the talk panel. Background and models outlast the act
 * that put them up, so the tests finish with AVGEndNode. The last two tests need no window and
 * check only the data of the nodes.
 */
using QinglanValley;
using Scripts.GameMap.Character;

namespace Story.Tests;

public sealed class NovelTests : ScreenTest
{
    [Fact]
    public void A_story_in_pictures_is_read_over_the_map_and_leaves_it_as_it_was()
    {
        var scene = new AVGGeneralActNode
        {
            m_Items =
            [
                new() { m_Type = "对白", m_Dialog = { m_Dialogs = [new() { m_RoleName = "pei_jiujin", m_Content = "来了？" }, new() { m_Content = "雾散了。", m_IsAside = true }] } },
                new() { m_Type = "黑屏文字", m_ScreenText = { Time = 0.2f, Content = "三年以后" } },
                new() { m_Type = "震动" },
            ],
        };
        _ = new AVGSetBGNode { BackGroundSprite = World.Assets.Get<Sprite>("Assets/BuildSource/AVGBackground/qinglan.png") }.DoExecute();
        var playing = scene.DoExecute();
        var read = new List<string>();
        // The condition also does the reading: at each call it notes the current text and clicks
        // on. When the talk window is closed there is nothing to click, and only the state of the
        // act counts.
        Until(() =>
        {
            if (UIManager.Instance.GetWindow<global::UI.DialogPanelUI>() is not { } talk)
                return playing.IsCompleted;
            var text = talk.asidePanel.Active ? talk.asideDialogText.Text : talk.dialogText.Text;
            // The same line can be seen at several calls in a row, so a text is noted only when it
            // differs from the last one. Empty text is skipped.
            if (text.Length > 0 && read.LastOrDefault() != text)
                read.Add(text);
            talk.coverButton.Click();
            return playing.IsCompleted;
        });
        Assert.Equal(["来了？", "雾散了。", "三年以后"], read);
        // The act has ended but its background stays; AVGEndNode is what closes the windows.
        Assert.True(IsOpen<AVGBackground>());
        _ = new AVGEndNode().DoExecute();
        Wait(0.1f);
        Assert.Empty(UIManager.Instance.GetAllWindowList());
    }

    [Fact]
    public void People_stand_before_the_picture_each_in_one_place_until_they_go()
    {
        AVGRoleSetting Role(string name) => new() { Name = name, HighPrefab = $"Assets/BuildSource/RoleModels/{name}_high.prefab" };
        var (pei, shi) = (Role("pei_jiujin"), Role("shi_pan"));
        // Gives one entry for each place from left to right by index, with an empty string where
        // the model is inactive.
        string[] Seen() => [.. UIManager.Instance.GetWindow<AVGBackground>()!.m_Models.Select(model => model.Owner.Active ? model.Character : "")];

        _ = new AVGSingleAnimItem { RoleConfig = pei, ModelPos = 0, Posture = "talk" }.DoExecute();
        _ = new AVGSingleAnimItem { RoleConfig = shi, ModelPos = 2 }.DoExecute();
        Assert.Equal(["pei_jiujin", "", "shi_pan"], Seen());
        // Pei already stands at place 0. Showing him at place 1 must empty the old place, so that
        // he is never seen twice.
        _ = new AVGNode { RoleConfig = pei, ShowModel = true, ModelPos = 1, Content = "来了？" }.DoExecute();
        Wait(0.1f);
        Assert.Equal(["", "pei_jiujin", "shi_pan"], Seen());
        // The speaker already stands before the picture as a model, so the talk panel shows no
        // image of him.
        Assert.False(UIManager.Instance.GetWindow<global::UI.DialogPanelUI>()!.characterImage.Owner.Active);
        _ = new AVGSingleAnimItem { RoleConfig = shi, HideModel = true }.DoExecute();
        Assert.Equal(["", "pei_jiujin", ""], Seen());
        new AVGEndNode().DoExecute();
    }

    [Fact]
    public void A_talk_can_be_taken_apart_into_lines()
    {
        AVGNodeSingleDialog Line(string text) => new() { m_Content = text };
        var scene = new AVGGeneralActNode
        {
            m_Items = [new() { m_Type = "对白", m_Dialog = { m_Dialogs = [Line("a"), Line("b")] } }, new() { m_Type = "震动" }, new() { m_Type = "对白", m_Dialog = { m_Dialogs = [Line("c")] } }],
        };
        scene.ConvertDialogListToSingleDialog();
        // The talk of two lines becomes two items in the same position, and the shake between the
        // talks keeps its place. Items without a single line are listed by their type.
        Assert.Equal(["a", "b", "震动", "c"], scene.m_Items.Select(item => item.m_SingleDialog.Dialog?.m_Content ?? item.m_Type));
        Assert.Equal((true, false, true), (scene.ContainsKey("c"), scene.ContainsKey("d"), scene.NullCheck()));
    }

    [Fact]
    public void Who_speaks_is_somebody_known_or_a_name()
    {
        // An initializer assigns in the written order, so m_Role is set after m_RoleName and
        // clears it. Setting the name again clears the role and the posture in turn.
        var line = new AVGNodeSingleDialog { m_RoleName = "路人", m_Role = new(), m_Posture = "坐" };
        Assert.Equal("", line.m_RoleName);
        line.m_RoleName = "路人";
        Assert.Equal((null, ""), (line.m_Role, line.m_Posture));
    }
}
