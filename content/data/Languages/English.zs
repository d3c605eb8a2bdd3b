{
	"content":{
		"Popups/Error/title":"Oops!",
		"Popups/Rename/enter":"OK",
		"Popups/PlayerConflict/title":"Two saved games",
		"Popups/PlayerConflict/description":"Your progress here differs from your saved copy. Which one do you want to keep?",
		"Popups/PlayerConflict/cloud":"Saved copy",
		"Popups/PlayerConflict/local":"This device",
		"Store/SubscriptionPeriods/P1D":"{0} a day",
		"Store/SubscriptionPeriods/P1W":"{0} a week",
		"Store/SubscriptionPeriods/P1M":"{0} a month",
		"Store/SubscriptionPeriods/P1Y":"{0} a year"
	}
}
