using KXFrameWork.Component;
using RV58.Shared.ServerShared.Event;

namespace RV58;

/// <summary>Tells the game that a battle begins. The rules run beside the frames.</summary>
internal sealed class BattleStartListener : IBattleStartListener
{
    public void BattlePVEStart(string bfKey, BattleInstance battle) =>
        MT.RunOrPostNoWait(() => GameEventManager.Instance.Send(SharedEventId.BattlePVEStart, bfKey, battle));
}
