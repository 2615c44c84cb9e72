namespace K7Engine.Runtime;

/// <summary>One part of the game's flow: login, lobby, battle. It changes to the next with <c>ChangeState&lt;LoginProcedure&gt;(fsm)</c>.</summary>
public abstract class ProcedureBase : FsmState<IProcedureManager>;
