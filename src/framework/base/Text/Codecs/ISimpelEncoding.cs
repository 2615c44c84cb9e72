/*
 * Joins both directions, so that one codec object can write and read.
 */
namespace MLib;

public interface ISimpelEncoding : ISimpleStrSer, ISimpleStrDeSer;
