namespace QinglanValley;

/// <summary>The lantern in the lobby, which tells new players what to do next and rewards them for it.</summary>
internal sealed class GuideSteps(Button button)
{
    private static GameHostApi Api => GameHostApiCtrl.Current!;

    private static GameData Data => Api.Root!;

    public async Task Check()
    {
        if (GuideBean.Get(Data.GuideId) is not { } step)
        {
            button.Owner.Active = false;
            return;
        }
        // Beyond the last floor all of them are passed.
        if (Data.GuideStatus == 1 && Data.CurrentInfiniteTowerFloorId >= step.triggerInfinityTowerId)
            await Api.AcceptGuide();
        if (button.IsGone() || GameHostApiCtrl.Current?.Root is null)
            return;
        switch (Data.GuideStatus)
        {
            case 0: Bind(true, () => Accept(step)); break;
            case 1: Bind(false, () => Say(step.dialog)); break;
            case 2: Bind(true, () => Finish(step)); break;
        }
    }

    private void Bind(bool isNew, Func<Task> clicked)
    {
        button.Owner.Active = true;
        button.GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(isNew);
        button.Clicked = () => clicked().CatchAndLog();
    }

    private async Task Accept(GuideBean step)
    {
        await Say(step.dialog);
        await UITools.Covered(async () =>
        {
            await Api.AcceptGuide();
            await Frame.Next();
        });
        await Check();
    }

    private async Task Finish(GuideBean step)
    {
        await Say(step.bonusdialog);
        var reply = CommonStrListMsgDTO.FailMsg("");
        await UITools.Covered(async () => reply = await Api.FinishAndGetGuideBonus(Data.GuideId));
        if (reply.RetCode == CommonRetCode.Success)
            await UITools.ShowBonusPanelAsync(BonusHelper.ConvertToShowInfoList(step.bonus));
        else
            await UITools.ShowConfirmBoxAsync(reply.Msg ?? "");
        await Check();
    }

    private static async Task Say(string? text)
    {
        foreach (var line in (text ?? "").Split('\n'))
            await UITools.ShowConfirmBoxAsync(line);
    }
}
