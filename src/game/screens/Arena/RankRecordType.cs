namespace QinglanValley;

/// <summary>Whose ranked matches are listed.</summary>
public enum RankRecordType
{
    TopRecord = 0,
    MyRecord = 1,
}
