English
