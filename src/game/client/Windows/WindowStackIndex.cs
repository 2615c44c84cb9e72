namespace QinglanValley;

public enum WindowStackIndex
{
    StackNormal,
    /// <summary>Takes the ordinary windows while a battle lasts.</summary>
    StackBattle,
    StackTop,
    StackMax,
}
