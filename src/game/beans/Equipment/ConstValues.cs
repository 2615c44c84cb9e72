/*
 * Holds numeric limits and one default as constants; they are compiled into the assemblies that
 * use them, so those must be rebuilt after a change.
 */
namespace K7.Shared;

/// <summary>The ends of what players can reach.</summary>
public static class ConstValues
{
    public const int EquipMaxLevel = 16;
    public const int EquipMaxSubTriggerCount = 4;
    public const int SynchroOrbMaxLevel = 16;
    public const int DefaultSynchroOrbCardAmplifyCount = 2;
    public const int EquipmentMaxStar = 5;
    public const int SynchroOrbMaxStar = 5;
    public const int CardMaxLevel = 15;
    public const int RankSynchroOrbMaxCount = 5;
    public const int RoguelikeDailyMoneyMax = 2000;
}
