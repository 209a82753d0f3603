/*
 * Grades log lines; Log sends all but Message to standard error.
 */
namespace Kelmora.Engine;

public enum LogLevel { Message, Warning, Error, Exception }
