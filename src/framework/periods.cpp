#include "framework/periods.h"

#include <chrono>

std::int64_t CountPeriods(Period period, std::int64_t time) {
    using namespace std::chrono;
    const sys_days day = floor<days>(sys_time<milliseconds>(milliseconds(time)));
    const year_month_day date = day;
    switch (period) {
        case Period::Daily:
            return day.time_since_epoch().count();
        case Period::Weekly:  // 1970 began on a Thursday
            return (day.time_since_epoch().count() + 3) / 7;
        case Period::Monthly:
            return int{date.year()} * 12 + static_cast<int>(unsigned{date.month()});
        case Period::Yearly:
            return int{date.year()};
    }
    return 0;
}
