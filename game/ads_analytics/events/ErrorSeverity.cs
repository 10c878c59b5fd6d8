/*
 * Grades error reports; the member's name becomes the event's name there.
 */
namespace Wemble.AdsAnalytics;

public enum ErrorSeverity { Info, Warning, Error }
