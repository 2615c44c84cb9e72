namespace QinglanValley;

/// <summary>A thing in a list that can be chosen and have a red dot.</summary>
public interface ISelectableItem
{
    void SetSelect(bool isSelect);
    void SetDot(bool isShow);
}
