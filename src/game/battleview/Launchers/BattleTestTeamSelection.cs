/*
 * Holds both test teams as parallel arrays of keys and levels, which the launchers join by
 * position when a battle starts. ChooseMine replaces the left side with a given team.
 */
using K7.BattleSystem.ServerShared;

namespace K7.BattleGUI;

/// <summary>Who fights in a test battle, with the levels at the same places.</summary>
public sealed class BattleTestTeamSelection : Component
{
    public string[] m_MyRole = ["shi_pan", "mo_zhezhi", "qi_ye", "wen_sheng"];
    /// <summary>
    /// Needs at least as many entries as m_MyRole, or building the team throws.
    /// </summary>
    public int[] m_MyRoleLevel = [10, 10, 10, 10];
    public string[] m_MyCard = ["huichun", "fenghuo", "polu", "qingxin"];
    public int[] m_MyCardLevel = [1, 1, 1, 1];
    public string[] m_EnemyRole = ["pei_jiujin", "yan_zhu", "lu_xiaoman", "ji_hanyan"];
    public int[] m_EnemyRoleLevel = [10, 10, 10, 10];
    public string[] m_EnemyCard = ["huichun", "fenghuo", "polu", "qingxin"];
    public int[] m_EnemyCardLevel = [1, 1, 1, 1];

    /// <summary>
    /// Keys and levels are taken from the same list in the same order, so their positions agree.
    /// The enemies stay as they are.
    /// </summary>
    public void ChooseMine(ClientTeamInfo team)
    {
        (m_MyRole, m_MyRoleLevel) = ([.. team.Roles.Select(static role => role.RoleKey!)], [.. team.Roles.Select(static role => role.Level)]);
        (m_MyCard, m_MyCardLevel) = ([.. team.Cards.Select(static card => card.CardKey!)], [.. team.Cards.Select(static card => card.Level)]);
    }
}
